import { computed, signal, type Signal } from '@angular/core';
import { Paginas } from './paginas';
import { procurar } from './procurar';

/** What a list screen shows: the rows that its search finds, a page at a time. */
export class Lista<T> {
  /** What was typed into the search. */
  readonly busca = signal('');
  readonly temBusca: boolean;
  readonly paginas: Paginas<T>;
  readonly visiveis: Signal<T[]>;
  readonly situacao: Signal<'carregando' | 'vazia' | 'nada encontrado' | 'cheia'>;

  /**
   * `itens` is undefined while they are loading. `textos` gives what people may know an item by; without it the list has
   * no search.
   */
  constructor(itens: () => T[] | undefined, textos?: (item: T) => (string | number | null | undefined)[]) {
    this.temBusca = Boolean(textos);
    this.paginas = new Paginas(() => {
      const todos = itens();
      return todos && textos && this.busca() ? procurar(todos, this.busca(), textos) : todos;
    });
    this.visiveis = computed(() => this.paginas.visiveis() ?? []);
    this.situacao = computed(() => {
      if (this.visiveis().length) return 'cheia';
      const todos = itens();
      if (!todos) return 'carregando';
      return todos.length ? 'nada encontrado' : 'vazia';
    });
  }
}
