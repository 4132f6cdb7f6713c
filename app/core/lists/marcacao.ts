import { computed, signal, type Signal } from '@angular/core';

/**
 * Which items of a list are ticked. A tick stays when a search hides the item, and when its record changes.
 *
 *     <ion-checkbox [checked]="marcacao.tem(item)" (ionChange)="marcacao.alternar(item)">{{ item.nome }}</ion-checkbox>
 */
export class Marcacao<T extends { id: string }> {
  /** In the order of the list. */
  readonly marcados: Signal<T[]>;
  readonly todos: Signal<boolean>;

  /** A person has ticked or unticked something. */
  mudou = false;

  private readonly ids = signal<ReadonlySet<string>>(new Set());

  constructor(readonly itens: () => readonly T[] | undefined) {
    this.marcados = computed(() => (itens() ?? []).filter((item) => this.tem(item)));
    this.todos = computed(() => this.marcados().length > 0 && this.marcados().length === itens()?.length);
  }

  tem({ id }: T): boolean {
    return this.ids().has(id);
  }

  alternar(item: T): void {
    this.mudou = true;
    const outros = [...this.ids()].filter((id) => id !== item.id);
    this.marcar(this.tem(item) ? outros : [...outros, item.id]);
  }

  /** Ticks these and no others. */
  marcar(ids: Iterable<string>): void {
    this.ids.set(new Set(ids));
  }

  alternarTodos(): void {
    this.mudou = true;
    this.marcar(this.todos() ? [] : (this.itens() ?? []).map(({ id }) => id));
  }
}
