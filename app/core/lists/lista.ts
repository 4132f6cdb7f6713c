import { computed, signal, type Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { avisarFalha } from '../data/avisar-falha';
import type { Leitura } from '../data/leitura';
import { Paginas } from './paginas';
import type { Procurar } from './procurar-por';

/** What a list screen shows: the rows that its search finds, a page at a time. */
export class Lista<T> {
  /** What was typed into the search. */
  readonly busca = signal('');
  readonly temBusca: boolean;
  /** Everything that the search finds, also what no page shows yet. */
  readonly encontrados: Signal<T[] | undefined>;
  readonly paginas: Paginas<T>;
  readonly visiveis: Signal<T[]>;
  readonly situacao: Signal<'carregando' | 'falhou' | 'vazia' | 'nada encontrado' | 'cheia'>;

  /**
   * `itens` is undefined while they are loading. Without `procurar`, often a `procurarPor(…)`, there is no search. What is
   * not live comes by a `leitura`, which can be tried again.
   */
  constructor(
    itens: () => T[] | undefined,
    procurar?: Procurar<T>,
    readonly leitura?: Pick<Leitura<unknown>, 'falhou' | 'lerDeNovo'>,
  ) {
    this.temBusca = Boolean(procurar);
    this.encontrados = computed(() => {
      const todos = itens();
      return todos && procurar && this.busca() ? procurar(todos, this.busca()) : todos;
    });
    this.paginas = new Paginas(this.encontrados);
    this.visiveis = computed(() => this.paginas.visiveis() ?? []);
    this.situacao = computed(() => {
      if (this.visiveis().length) return 'cheia';
      const todos = itens();
      if (!todos) return leitura?.falhou() ? 'falhou' : 'carregando';
      return todos.length ? 'nada encontrado' : 'vazia';
    });
  }

  /** Shows the first such item, also where a search has hidden it, or where nobody has scrolled to yet. */
  mostrar(procurado: (item: T) => boolean): void {
    this.busca.set('');
    if (!this.encontrados()?.some(procurado)) return;
    while (!this.visiveis().some(procurado)) this.paginas.mostrarMais();
  }
}

/** The list of what a service gives live. Made together with the screen. */
export function listaDe<T>(itens$: Observable<T[]>, procurar?: Procurar<T>): Lista<T> {
  return new Lista(toSignal(itens$.pipe(avisarFalha())), procurar);
}
