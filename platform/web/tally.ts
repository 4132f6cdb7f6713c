/** How much of something each machine has under way. */
export class Tally {
  private readonly amounts = new Map<string, number>();

  of(machine: string): number {
    return this.amounts.get(machine) ?? 0;
  }

  add(machine: string, amount: number): void {
    const sum = this.of(machine) + amount;
    if (sum) this.amounts.set(machine, sum);
    else this.amounts.delete(machine);
  }
}
