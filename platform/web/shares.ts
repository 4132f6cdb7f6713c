/** Somebody who holds a part of what there is only so much of. */
export interface Holder {
  readonly machine: string;
  /** Gives back all that he holds. */
  end(): void;
}

interface Machine {
  total: number;
  holders: Map<Holder, number>;
}

/**
 * What there is only so much of, such as memory, and what each machine holds of it. When somebody takes more than there
 * is, whoever holds most loses it: first on a machine that has more than its share, then on the one that has most.
 */
export class Shares {
  private readonly machines = new Map<string, Machine>();
  private total = 0;

  constructor(
    private readonly ofOneMachine: number,
    private readonly ofAll: number,
  ) {}

  /** Takes so much, or gives it back when the amount is negative. */
  change(holder: Holder, amount: number): void {
    const machine = this.machines.get(holder.machine) ?? { total: 0, holders: new Map<Holder, number>() };
    const held = (machine.holders.get(holder) ?? 0) + amount;
    this.total += amount;
    machine.total += amount;
    if (held) machine.holders.set(holder, held);
    else machine.holders.delete(holder);
    if (machine.holders.size) this.machines.set(holder.machine, machine);
    else this.machines.delete(holder.machine);
    if (amount <= 0) return;
    if (machine.total > this.ofOneMachine) largest(machine).end();
    else if (this.total > this.ofAll) largest(this.largestMachine()).end();
  }

  private largestMachine(): Machine {
    return [...this.machines.values()].reduce((a, b) => (a.total > b.total ? a : b));
  }
}

/** Among equals the one who came last: the others have settled down. */
function largest({ holders }: Machine): Holder {
  return [...holders].reduce((a, b) => (a[1] > b[1] ? a : b))[0];
}
