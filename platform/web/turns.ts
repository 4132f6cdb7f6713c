/** So long the server works at a stretch before it hears whoever has come meanwhile. */
const STRETCH_MS = 5;
/** What somebody has taken counts half after it. */
const HALF_LIFE_MS = 10_000;

/**
 * Who may have the server's only thread next. Whoever has taken least of it lately comes first, so that somebody with
 * much to ask for keeps nobody waiting but himself.
 */
export class Turns {
  private readonly waiting = new Map<string, (() => void)[]>();
  /** Milliseconds by caller. */
  private readonly taken = new Map<string, number>();
  private halved = 0;
  private busy = false;
  /** When the present stretch ends, if there is one. */
  private end: number | undefined;

  /** From then on the server works for this caller alone, until he has to wait for something else. */
  take(caller: string): Promise<void> {
    return new Promise((resolve) => {
      const queue = this.waiting.get(caller);
      if (queue) queue.push(resolve);
      else this.waiting.set(caller, [resolve]);
      this.proceed();
    });
  }

  private proceed(): void {
    if (this.busy || !this.waiting.size) return;
    const start = performance.now();
    if (this.end === undefined) this.begin(start);
    if (start >= this.end!) return;
    const caller = this.next();
    this.busy = true;
    this.leave(caller)();
    // The microtasks that follow are its work. Only after the last of them comes the next tick.
    queueMicrotask(() =>
      process.nextTick(() => {
        this.taken.set(caller, (this.taken.get(caller) ?? 0) + performance.now() - start);
        this.busy = false;
        this.proceed();
      }),
    );
  }

  private begin(now: number): void {
    this.end = now + STRETCH_MS;
    setImmediate(() => {
      this.end = undefined;
      this.proceed();
    });
    if (now - this.halved < HALF_LIFE_MS) return;
    this.halved = now;
    for (const [caller, taken] of this.taken) {
      if (taken > 1) this.taken.set(caller, taken / 2);
      else this.taken.delete(caller);
    }
  }

  private next(): string {
    return [...this.waiting.keys()].reduce((a, b) => ((this.taken.get(b) ?? 0) < (this.taken.get(a) ?? 0) ? b : a));
  }

  private leave(caller: string): () => void {
    const queue = this.waiting.get(caller)!;
    const first = queue.shift()!;
    if (!queue.length) this.waiting.delete(caller);
    return first;
  }
}
