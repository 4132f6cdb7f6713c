import { computed, inject, Injectable, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { filter, of, switchMap } from 'rxjs';
import type { Categoria } from '../../../catalog/categoria';
import { CategoriaService } from '../../../catalog/categoria.service';
import { podeSerPedido } from '../../../catalog/choices/pode-ser-pedido';
import type { Produto } from '../../../catalog/produto';
import { ProdutoService } from '../../../catalog/produto.service';
import { agrupar } from '../../../core/agrupar';
import { avisarFalha } from '../../../core/data/avisar-falha';
import { PedidoService } from '../../pedido.service';

/** The products that the staff picks from, searched or cut to a category. One for each open picker. */
@Injectable()
export class ProdutosAEscolher {
  private readonly pedidoService = inject(PedidoService);
  private readonly produtoService = inject(ProdutoService);
  private readonly categoriaService = inject(CategoriaService);

  private readonly consumo = signal<boolean | undefined>(undefined);
  private readonly categoria = signal<Categoria | undefined>(undefined);
  readonly pesquisa = signal('');

  private readonly consumo$ = toObservable(this.consumo).pipe(filter((consumo) => consumo !== undefined));
  private readonly ativas = toSignal(
    this.consumo$.pipe(
      switchMap((consumo) => aMao(this.pedidoService.categorias, consumo) ?? this.categoriaService.buscarAtivos()),
      avisarFalha(),
    ),
  );
  readonly categorias = computed(() => this.categoriaService.ordenarCategorias(this.ativas() ?? []));

  private readonly todos = toSignal(
    this.consumo$.pipe(
      switchMap((consumo) => aMao(this.pedidoService.produtos, consumo) ?? this.produtoService.buscarAtivos(consumo)),
      avisarFalha(),
    ),
  );
  private readonly daCategoria = toSignal(
    toObservable(this.categoria).pipe(
      filter((categoria) => categoria !== undefined),
      switchMap((categoria) => this.produtoService.buscarAtivosPorCategoria(categoria, this.consumo())),
      avisarFalha(),
    ),
  );
  /** Category after category, each in its own order. */
  private readonly emOrdem = computed(() => {
    const porCategoria = agrupar(this.todos() ?? [], ({ categoria }) => categoria?.id);
    return this.categorias().flatMap(({ id }) => this.produtoService.ordenar(porCategoria.get(id) ?? []));
  });

  /** Those that can be made now; undefined while they are loading. */
  readonly produtos = computed((): Produto[] | undefined => {
    const daLista = this.categoria() ? this.daCategoria() : this.todos() && this.ativas() && this.emOrdem();
    const base = daLista?.filter(podeSerPedido);
    const pesquisa = this.pesquisa().trim();
    return base && pesquisa ? this.produtoService.pesquisarProdutos(pesquisa, base) : base;
  });

  /** In the dining room other products are sold, at other prices. */
  abrir(consumo: boolean): void {
    this.consumo.set(consumo);
  }

  /** From now on only this category is listed. */
  mostrarCategoria(id: string): void {
    this.pesquisa.set('');
    this.categoria.set(this.categorias().find((categoria) => categoria.id === id));
  }
}

/** The orders dashboard keeps the menu for deliveries at hand, so that the picker opens at once. */
function aMao<T>(lista: T[], consumo: boolean) {
  return !consumo && lista.length ? of(lista) : undefined;
}
