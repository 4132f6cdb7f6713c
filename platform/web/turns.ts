/** So long the server works at a stretch before it hears whoever has come meanwhile. */
const STRETCH_MS = 5;
/** What somebody has taken counts half after it. */
const HALF_LIFE_MS = 2000;
/** Whatever takes longer was held up by the server itself, too, such as when it cleans up its memory. */
const LONGEST_MS = 20;
/** What a piece of work is expected to take. */
const PIECE_MS = 2;
/** A smaller difference does not count: whoever has just ordered would come after a crowd that has just arrived. */
const LITTLE_MS = 100;
/** The staff serves everybody: what one of them takes counts a tenth. */
const STAFF_SHARE = 10;

interface Turn {
  begin: () => void;
  asked: number;
  number: number;
}

interface Caller {
  /** Milliseconds that he has taken lately, and those that he is expected to take now. */
  taken: number;
  asked: number;
  waiting: Set<Turn>;
  /** How much of the server is due to him. */
  share: number;
}

/**
 * Who may have the server's only thread next. Whoever has taken and asks for least comes first, so that somebody who
 * wants much keeps nobody waiting but himself. Where nobody has taken much more than others, it is whoever asks for least
 * now, and then whoever has waited longest.
 */
export class Turns {
  private readonly callers = new Map<string, Caller>();
  private waiting = 0;
  private came = 0;
  private halved = 0;
  private busy = false;
  /** When the present stretch ends, if there is one. */
  private end: number | undefined;
  private hasNewcomer = false;

  constructor(private readonly isStaff: (name: string) => boolean) {}

  /**
   * From then on the server works for this caller alone, until he has to wait for something else. `pieces` says how much
   * there is to do in this turn and those that follow it.
   */
  take(name: string, pieces = 1): Promise<void> {
    return this.ask(name, pieces).begun;
  }

  /** The same for somebody who may leave before his turn: whatever waits for it would stay in the memory until then. */
  ask(name: string, pieces: number): { begun: Promise<void>; leave: () => void } {
    const { promise: begun, resolve: begin } = Promise.withResolvers<void>();
    const caller = this.callers.get(name) ?? this.meet(name);
    const turn = { begin, asked: pieces * PIECE_MS, number: this.came++ };
    caller.waiting.add(turn);
    caller.asked += turn.asked;
    this.waiting++;
    this.proceed();
    return { begun, leave: () => this.remove(caller, turn) && begin() };
  }

  /** Somebody has connected, and more may stand at the door. */
  greet(): void {
    this.hasNewcomer = true;
  }

  private meet(name: string): Caller {
    const caller = { taken: 0, asked: 0, waiting: new Set<Turn>(), share: this.isStaff(name) ? STAFF_SHARE : 1 };
    this.callers.set(name, caller);
    return caller;
  }

  private proceed(): void {
    if (this.busy || !this.waiting) return;
    const start = performance.now();
    if (this.end === undefined) this.beginStretch(start);
    if (start >= this.end!) return;
    const caller = this.next();
    const turn = firstOf(caller);
    this.remove(caller, turn);
    this.busy = true;
    turn.begin();
    // The microtasks that follow are his work. Only after the last of them comes the next tick.
    queueMicrotask(() =>
      process.nextTick(() => {
        caller.taken += Math.min(performance.now() - start, LONGEST_MS);
        this.busy = false;
        this.proceed();
      }),
    );
  }

  /** Says whether it was still waiting. */
  private remove(caller: Caller, turn: Turn): boolean {
    if (!caller.waiting.delete(turn)) return false;
    caller.asked -= turn.asked;
    this.waiting--;
    return true;
  }

  private beginStretch(now: number): void {
    this.end = now + STRETCH_MS;
    setImmediate(() => this.openDoor(performance.now() + STRETCH_MS));
    if (now - this.halved < HALF_LIFE_MS) return;
    this.halved = now;
    for (const [name, caller] of this.callers) {
      caller.taken /= 2;
      if (caller.taken < 1 && !caller.waiting.size) this.callers.delete(name);
    }
  }

  /** Node lets in one connection each time that its loop goes round: after long work all others would wait for theirs. */
  private openDoor(until: number): void {
    const goesRound = this.hasNewcomer && performance.now() < until;
    this.hasNewcomer = false;
    if (goesRound) return void setImmediate(() => this.openDoor(until));
    this.end = undefined;
    this.proceed();
  }

  private next(): Caller {
    let next: Caller | undefined;
    for (const caller of this.callers.values()) {
      if (caller.waiting.size && (!next || comesBefore(caller, next))) next = caller;
    }
    return next!;
  }
}

function firstOf({ waiting }: Caller): Turn {
  return waiting.values().next().value!;
}

function comesBefore(a: Caller, b: Caller): boolean {
  const difference = levelOf(a) - levelOf(b) || a.asked / a.share - b.asked / b.share;
  return (difference || firstOf(a).number - firstOf(b).number) < 0;
}

function levelOf({ taken, asked, share }: Caller): number {
  return Math.floor((taken + asked) / share / LITTLE_MS);
}
