/** Lets each machine do so many things at a time. Whoever comes later waits until one of them has ended. */
export class Places {
  private readonly taken = new Map<string, number>();
  private readonly waiting = new Map<string, (() => void)[]>();

  constructor(private readonly most: number) {}

  /** Call the result to leave the place again. */
  async take(machine: string): Promise<() => void> {
    const taken = this.taken.get(machine) ?? 0;
    if (taken < this.most) this.taken.set(machine, taken + 1);
    else await new Promise<void>((resolve) => this.queueOf(machine).push(resolve));
    // In between all others get their turn.
    return () => void setImmediate(() => this.leave(machine));
  }

  private leave(machine: string): void {
    const next = this.waiting.get(machine)?.shift();
    if (next) return next();
    this.waiting.delete(machine);
    const taken = this.taken.get(machine)! - 1;
    if (taken) this.taken.set(machine, taken);
    else this.taken.delete(machine);
  }

  private queueOf(machine: string): (() => void)[] {
    const queue = this.waiting.get(machine) ?? [];
    this.waiting.set(machine, queue);
    return queue;
  }
}
