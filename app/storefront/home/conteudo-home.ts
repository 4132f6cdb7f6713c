/*
 * Reads the business, its active categories and its products on sale, and derives from them either
 * category cards or one long list, as the configured layout asks. The values build on each other:
 * raw lists, then ordered categories and prepared products, then promotions, and at last cards or
 * sections. Undefined passes through this chain for "still loading" or "not this layout", while an
 * empty list means an empty menu. Once all three sources have arrived and been rendered, the
 * component reports a single time that it is ready.
 */
import {
  afterRenderEffect,
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  output,
  signal,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { CategoriaService } from '../../catalog/categoria.service';
import { ProdutoService } from '../../catalog/produto.service';
import { LocalService } from '../../core/business-document/local.service';
import { avisarFalha } from '../../core/data/avisar-falha';
import { quandoHouverTempo } from '../../core/quando-houver-tempo';
import { CapaDoNegocio } from '../capa-do-negocio/capa-do-negocio';
import { CardapioEmLista } from '../cardapio-em-lista/cardapio-em-lista';
import { montarCardapio } from '../cardapio-em-lista/montar-cardapio';
import { CartoesDeCategorias } from '../cartoes-de-categorias/cartoes-de-categorias';
import { EsqueletoDoCardapio } from '../esqueleto-do-cardapio/esqueleto-do-cardapio';
import { PesquisarProdutosPage } from '../pesquisar-produtos/pesquisar-produtos.page';
import { assumir } from '../first-view/assumir';

/** The layout that lists every product; the others show a card for each category. */
const EM_LISTA = 3;
const COM_CARTOES = [1, 2, 4];

/** What customers see first: the business, and its menu in the layout it has chosen. */
@Component({
  selector: 'conteudo-home',
  imports: [CapaDoNegocio, CardapioEmLista, CartoesDeCategorias, EsqueletoDoCardapio, PesquisarProdutosPage],
  templateUrl: './conteudo-home.html',
  styleUrl: './conteudo-home.scss',
})
export class ConteudoHome {
  /** What the frame should show as its title. */
  readonly titulo = output<string>();
  /** The menu is on the screen. */
  readonly pronto = output();

  private readonly elemento = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly fim = inject(DestroyRef);
  private readonly produtoService = inject(ProdutoService);
  private readonly categoriaService = inject(CategoriaService);

  protected readonly local = toSignal(inject(LocalService).local$);
  /** False while search results take the place of the menu. */
  protected readonly exibe = signal(true);
  /** The reader is inside a long menu, so the title says whose it is. */
  protected readonly fixado = signal(false);

  // Undefined while they are loading.
  private readonly ativas = toSignal(this.categoriaService.buscarAtivos().pipe(avisarFalha()));
  private readonly aVenda = toSignal(this.produtoService.buscarAtivos().pipe(avisarFalha()));

  /**
   * A business that is still loading or has no layout gives NaN, which matches neither the list
   * nor the cards, so both stay undefined.
   */
  protected readonly layout = computed(() => Number(this.local()?.config?.layoutInicial));
  private readonly emOrdem = computed(() => {
    const ativas = this.ativas();
    return ativas && this.categoriaService.ordenarCategorias(ativas);
  });
  private readonly produtos = computed(() => {
    const aVenda = this.aVenda();
    return aVenda && this.produtoService.prepararParaExibir(aVenda);
  });

  /**
   * Empty while the products are loading, so whoever needs to tell "none" from "not yet" must look
   * at produtos first.
   */
  private readonly promocoes = computed(() => (this.produtos() ?? []).filter(({ isPromocao }) => isPromocao));

  /** The categories that have something to sell. */
  protected readonly categorias = computed(() => {
    const produtos = this.produtos();
    if (!produtos || !COM_CARTOES.includes(this.layout())) return undefined;
    // With products in categories A, A and B, of which only the one in B is on promotion, the
    // cards are A without the mark and B with it. A category C without products gets no card.
    const comProdutos = new Set(produtos.map(({ categoria }) => categoria?.id));
    const comPromocao = new Set(this.promocoes().map(({ categoria }) => categoria?.id));
    return this.emOrdem()
      ?.filter(({ id }) => comProdutos.has(id))
      .map((categoria) => ({ ...categoria, temPromocao: comPromocao.has(categoria.id) }));
  });
  protected readonly secoes = computed(() => {
    const [categorias, produtos, config] = [this.emOrdem(), this.produtos(), this.local()?.config];
    if (!categorias || !produtos || this.layout() !== EM_LISTA) return undefined;
    // A name of nothing but spaces counts as no name and becomes "Destaques". The name is handed
    // on only when highlights are switched on; otherwise undefined goes in its place.
    const nomeDestaques = config?.nomeDestacarCardapio?.trim() || 'Destaques';
    return montarCardapio(categorias, produtos, config?.destacarProdutos ? nomeDestaques : undefined);
  });
  /**
   * The length of something undefined is undefined, not 0, so neither loading nor the layout that
   * is not in use can make the menu look empty.
   */
  protected readonly vazio = computed(
    () => this.ativas()?.length === 0 || this.categorias()?.length === 0 || this.secoes()?.length === 0,
  );
  /**
   * An empty list is truthy, so a business without products still finishes loading.
   */
  protected readonly carregando = computed(() => !this.local() || !this.ativas() || !this.aVenda());

  constructor() {
    // Runs after rendering and again whenever carregando changes. It destroys itself before
    // calling mostrar, so later changes to the menu cannot start that a second time.
    const espera = afterRenderEffect(() => {
      if (this.carregando()) return;
      espera.destroy();
      void this.mostrar();
    });
    effect(() => {
      const { nome = '', config } = this.local() ?? {};
      // Layout 3, or a cover, means the name already stands below the title. The title is then
      // "Cardápio" until fixado turns true; layout 1 without a cover shows the name at once.
      const temNomeAbaixo = this.layout() === EM_LISTA || config?.exibeCapa;
      this.titulo.emit(nome && (!temNomeAbaixo || this.fixado()) ? nome : 'Cardápio');
    });
    effect(() => {
      // Waits for the products, because the empty promotions of a loading menu would be announced
      // as "no promotions".
      if (this.produtos()) this.categoriaService.exibePromocoes.next(this.promocoes().length > 0);
    });
  }

  private async mostrar(): Promise<void> {
    await assumir(this.elemento);
    // The component may be gone by the time this runs, and Angular throws when a destroyed output
    // emits.
    quandoHouverTempo(() => !this.fim.destroyed && this.pronto.emit());
  }
}
