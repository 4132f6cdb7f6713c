/** Chance that falls the same way each time, so that every demonstration shop has lived through the same month. */
export class Sorteio {
  constructor(private ultimo = 1) {}

  /** From 0 up to, but not including, 1. */
  numero(): number {
    this.ultimo = (this.ultimo * 48271) % 2147483647;
    return this.ultimo / 2147483647;
  }

  acontece(chance: number): boolean {
    return this.numero() < chance;
  }

  inteiro(minimo: number, maximo: number): number {
    return minimo + Math.floor(this.numero() * (maximo - minimo + 1));
  }

  um<Item>(itens: readonly Item[]): Item {
    return itens[Math.floor(this.numero() * itens.length)]!;
  }

  /** The first ones come up most. */
  umDosPrimeiros<Item>(itens: readonly Item[]): Item {
    return itens[Math.floor(this.numero() ** 1.5 * itens.length)]!;
  }
}
