/** How much of something each machine has under way. */
export class Tally {
  private readonly amounts = new Map<string, number>();

  get total(): number {
    return [...this.amounts.values()].reduce((sum, amount) => sum + amount, 0);
  }

  of(machine: string): number {
    return this.amounts.get(machine) ?? 0;
  }

  add(machine: string, amount: number): void {
    const sum = this.of(machine) + amount;
    if (sum) this.amounts.set(machine, sum);
    else this.amounts.delete(machine);
  }
}
