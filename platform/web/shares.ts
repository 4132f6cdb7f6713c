/** Somebody who holds a part of what there is only so much of. */
export interface Holder {
  /** The machine, or the member of the staff, that it counts for. */
  readonly caller: string;
  /** Gives back all that he holds. */
  end(): void;
}

interface Caller {
  total: number;
  holders: Map<Holder, number>;
}

/**
 * What there is only so much of, such as memory, and what each caller holds of it. When somebody takes more than there
 * is, the largest part is lost: that of a caller who has more than his share, or else of the one who has most.
 */
export class Shares {
  private readonly callers = new Map<string, Caller>();
  private total = 0;

  constructor(
    private readonly ofOneMachine: number,
    private readonly ofAll: number,
  ) {}

  /** Takes so much, or gives it back when the amount is negative. */
  change(holder: Holder, amount: number): void {
    const caller = this.callers.get(holder.caller) ?? { total: 0, holders: new Map<Holder, number>() };
    const held = (caller.holders.get(holder) ?? 0) + amount;
    this.total += amount;
    caller.total += amount;
    if (held) caller.holders.set(holder, held);
    else caller.holders.delete(holder);
    if (caller.holders.size) this.callers.set(holder.caller, caller);
    else this.callers.delete(holder.caller);
    if (amount <= 0) return;
    if (caller.total > this.ofOneMachine) largest(caller).end();
    else if (this.total > this.ofAll) largest(this.largestCaller()).end();
  }

  private largestCaller(): Caller {
    return [...this.callers.values()].reduce((a, b) => (a.total > b.total ? a : b));
  }
}

/** Among equals the one who came last: the others have settled down. */
function largest({ holders }: Caller): Holder {
  return [...holders].reduce((a, b) => (a[1] > b[1] ? a : b))[0];
}
