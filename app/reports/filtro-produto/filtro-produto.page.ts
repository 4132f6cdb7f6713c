/*
 * Shows how much of each product, and of each item chosen with products, was sold in a period,
 * optionally within a part of the day. Choosing dates or times sets a signal and starts a new read
 * through Leitura, whose callback asks the service for the sums. The lists are computed from that
 * one answer, so changing the filter reads nothing: it picks other rows and goes back to the first
 * page. A single product is looked up in the sums of the whole period, while the other filters
 * work on those of the window when one is set.
 */
import { Component, computed, effect, inject, signal, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { Leitura } from '../../core/data/leitura';
import { dinheiro } from '../../core/dinheiro';
import { tabela, type Coluna } from '../../core/export/tabela';
import { TabelaNaTela } from '../../core/export/tabela-na-tela';
import { EscolhaJanela } from '../../core/forms/escolha-janela';
import { EscolhaPeriodo } from '../../core/forms/escolha-periodo';
import { MaisLinhas } from '../../core/lists/mais-linhas';
import { Paginas } from '../../core/lists/paginas';
import { numeroLegivel } from '../../core/numero-legivel';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import type { Janela } from '../../core/time/janela';
import { TODOS_OS_PERIODOS, type Periodo } from '../../core/time/periodos';
import { BalancoProdutosService } from '../balanco-produtos.service';
import type { ItemVendido } from '../produtos-vendidos';

/**
 * The keys are the values of Filtro and the texts are what the choice shows, in this order. Two of
 * the texts name the limit of 30, so they have to change together with MAXIMO.
 */
const FILTROS = {
  todos: 'Todos',
  escolher: 'Por Produto',
  maisVendidos: 'Mais vendidos (até 30 produtos)',
  menosVendidos: 'Menos vendidos (até 30 produtos)',
};
type Filtro = keyof typeof FILTROS;
const MAXIMO = 30;
const FALHA = 'Não foi possível carregar o relatório. Tente novamente.';

/**
 * One row per product and option with which an item was chosen. Only quantity and total are marked
 * for adding up, since a sum of unit prices would mean nothing.
 */
const COLUNAS: Coluna<ItemVendido['produtos'][number]>[] = [
  { titulo: 'Produto', valor: ({ nome }) => nome },
  { titulo: 'Opção', valor: ({ nomeOpcao }) => nomeOpcao },
  { titulo: 'Valor Unitário', valor: ({ valorUnitario }) => valorUnitario, tipo: 'dinheiro' },
  { titulo: 'Quantidade', valor: ({ quantidade }) => quantidade, somar: true },
  { titulo: 'Valor Total', valor: ({ total }) => total, tipo: 'dinheiro', somar: true },
];

/** What was sold of each product, and of what can be chosen with it. */
@Component({
  selector: 'page-filtro-produto',
  imports: [
    CabecalhoTela,
    EscolhaJanela,
    EscolhaPeriodo,
    IonContent,
    IonItem,
    IonLabel,
    IonList,
    IonSegment,
    IonSegmentButton,
    IonSelect,
    IonSelectOption,
    IonSpinner,
    MaisLinhas,
    TabelaNaTela,
  ],
  templateUrl: './filtro-produto.page.html',
  styleUrl: '../relatorio.scss',
})
export class FiltroProdutoPage {
  private readonly balancoProdutosService = inject(BalancoProdutosService);

  protected readonly periodos = TODOS_OS_PERIODOS;
  protected readonly filtros = Object.entries(FILTROS).map(([valor, nome]) => ({ valor, nome }));
  private readonly periodo = signal<Periodo | undefined>(undefined);
  protected readonly janela = signal<Janela | undefined>(undefined);
  /**
   * The window is not an argument of the read: it is taken from its signal when the callback runs.
   * Whoever changes it must therefore set it before calling ler.
   */
  private readonly leitura = new Leitura((periodo: Periodo) => this.lerVendidos(periodo, this.janela()), FALHA);
  protected readonly carregando = this.leitura.carregando;
  protected readonly vendidos = computed(() => this.leitura.dados()?.vendidos);

  protected readonly filtroProduto = signal<Filtro>('todos');
  protected readonly porProduto = computed(() => this.filtroProduto() === 'escolher');
  protected readonly exibir = signal<'produtos' | 'opcoes'>('produtos');
  protected readonly produtoId = signal<string | undefined>(undefined);
  private readonly escolhaPeriodo = viewChild.required(EscolhaPeriodo);
  private readonly escolhaJanela = viewChild.required(EscolhaJanela);

  private readonly escolhaProduto = viewChild<IonSelect>('escolhaProduto');

  /** Those of the whole period, the best sold first. */
  protected readonly todosProdutos = computed(() => this.leitura.dados()?.noPeriodo.produtos ?? []);
  /**
   * While no product is chosen, produtoId is undefined and matches no id, so the list is empty
   * until the choice is made.
   */
  private readonly produtosFiltro = computed(() => {
    if (!this.porProduto()) return this.filtrar(this.vendidos()?.produtos ?? []);
    return this.todosProdutos().filter(({ id }) => id === this.produtoId());
  });
  private readonly itensOpcaoFiltro = computed(() => this.filtrar(this.vendidos()?.itens ?? []));
  protected readonly produtos = new Paginas(this.produtosFiltro);
  protected readonly itens = new Paginas(this.itensOpcaoFiltro);

  protected readonly dinheiro = dinheiro;
  protected readonly numeroLegivel = numeroLegivel;

  constructor() {
    // Whoever wants to see one product chooses it next. The list opens only once its field stands there.
    effect(() => {
      // Reading the signal here makes the effect run again whenever the field appears or goes, so
      // coming back to this filter opens the list anew.
      const campo = this.escolhaProduto();
      if (campo) setTimeout(() => void campo.open(), 150);
    });
  }

  /**
   * A new period drops the chosen product, which may not have been sold in it. The signals are set
   * before the read because the read takes its values from them.
   */
  protected buscarPorData(periodo: Periodo | undefined): void {
    // Whoever types dates means whole days.
    if (this.escolhaPeriodo().personalizado()) this.escolhaJanela().limpar();
    this.periodo.set(periodo);
    this.produtoId.set(undefined);
    this.buscarBalancosProdutos();
  }

  /**
   * Keeps the chosen product: its figures are those of the whole period, which a window does not
   * change.
   */
  protected buscarPorHorario(janela: Janela | undefined): void {
    this.janela.set(janela);
    this.buscarBalancosProdutos();
  }

  protected escolherFiltro(filtro: Filtro): void {
    this.filtroProduto.set(filtro);
    this.produtoId.set(undefined);
    // Both lists go back to page 1, whichever of them is on view, because a page further on may
    // not exist in a shorter list.
    this.produtos.pagina.set(1);
    this.itens.pagina.set(1);
  }

  protected tabelaDo({ produtos }: ItemVendido) {
    return tabela(produtos, COLUNAS);
  }

  private buscarBalancosProdutos(): void {
    // The old answer is given up even when no period is set; in that case no new read follows.
    this.leitura.esquecer();
    const periodo = this.periodo();
    if (periodo) void this.leitura.ler(periodo);
  }

  /** One product is always shown for the whole period. */
  private async lerVendidos(periodo: Periodo, janela: Janela | undefined) {
    // Both sums are asked for at the same time, and if one fails the whole read fails. Without a
    // window the second entry is simply undefined, and the sums of the period stand in for it
    // below.
    const [noPeriodo, naJanela] = await Promise.all([
      this.balancoProdutosService.somar(periodo),
      janela && this.balancoProdutosService.somar(periodo, janela),
    ]);
    return { noPeriodo, vendidos: naJanela ?? noPeriodo };
  }

  /**
   * Counts on getting the best sold first. Of 45 rows, 'maisVendidos' keeps ranks 1 to 30 and
   * 'menosVendidos' ranks 45 down to 16. toReversed makes a copy, so the answer itself keeps its
   * order.
   */
  private filtrar<T>(vendidos: T[]): T[] {
    if (this.filtroProduto() === 'todos') return vendidos;
    return (this.filtroProduto() === 'menosVendidos' ? vendidos.toReversed() : vendidos).slice(0, MAXIMO);
  }
}
