import { Tally } from './tally';

/** Lets each machine do so many things at a time. Whoever comes later waits until one of them has ended. */
export class Places {
  private readonly taken = new Tally();
  private readonly waiting = new Map<string, (() => void)[]>();

  constructor(private readonly most: number) {}

  /** Call the result to leave the place again. */
  async take(machine: string): Promise<() => void> {
    if (this.taken.of(machine) < this.most) this.taken.add(machine, 1);
    else await new Promise<void>((resolve) => this.queueOf(machine).push(resolve));
    // In between all others get their turn.
    return () => void setImmediate(() => this.leave(machine));
  }

  private leave(machine: string): void {
    const next = this.waiting.get(machine)?.shift();
    if (next) return next();
    this.waiting.delete(machine);
    this.taken.add(machine, -1);
  }

  private queueOf(machine: string): (() => void)[] {
    const queue = this.waiting.get(machine) ?? [];
    this.waiting.set(machine, queue);
    return queue;
  }
}
