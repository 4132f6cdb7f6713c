/*
 * Shows the sums and the orders of a period, or of a window of time within it. Each choice ends in
 * `buscarPorData`, whose reading creates a `VendasDoPeriodo`, starts its first page and waits for
 * the sums. An effect then fetches page after page as the list is used up, while a search or an
 * export reads all the rest at once. As long as a search term is set, the sums come from the
 * orders found and not from the back end.
 */
import { Component, computed, effect, inject, signal, untracked, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { AuthService } from '../../accounts/auth.service';
import { LocalService } from '../../core/business-document/local.service';
import { BotaoExportar } from '../../core/export/botao-exportar';
import { Leitura } from '../../core/data/leitura';
import { dinheiro } from '../../core/dinheiro';
import { salvarPlanilha } from '../../core/export/exportar';
import { CampoDeBusca } from '../../core/forms/campo-de-busca';
import { EscolhaJanela } from '../../core/forms/escolha-janela';
import { EscolhaPeriodo } from '../../core/forms/escolha-periodo';
import { MaisLinhas } from '../../core/lists/mais-linhas';
import { Paginas } from '../../core/lists/paginas';
import { procurarPor } from '../../core/lists/procurar-por';
import { AcaoService } from '../../core/messages/acao.service';
import { MsgService } from '../../core/messages/msg.service';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { dataLegivel, diasEntre } from '../../core/time/calendario';
import { alcanceDaJanela, type Janela } from '../../core/time/janela';
import { limitesDe, TODOS_OS_PERIODOS, type Periodo } from '../../core/time/periodos';
import type { Pedido } from '../../orders/record/pedido';
import { PedidoService } from '../../orders/pedido.service';
import { AnalyticsService } from '../../analytics/analytics.service';
import { EventoAnalytics } from '../../analytics/eventos-analytics';
import { Faturamento } from '../faturamento';
import { LinhaDaVenda } from '../linha-da-venda';
import { RelatorioFinanceiroService } from '../relatorio-financeiro.service';
import { totaisDe, type TotaisFaturamento } from '../totais-faturamento';
import { MAXIMO_DE_PEDIDOS, VendasDoPeriodo, type Alcance } from '../vendas-do-periodo';
import { planilhaDosPedidos } from './planilha-dos-pedidos';

/** A search reads every order of the period. */
const MAXIMO_DE_DIAS_NA_BUSCA = 31;
/** Whoever types dates gets no more than half a year. */
const MAIS_QUE_MEIO_ANO = 200;

/**
 * Each name goes with the field of the totals that it shows, and the type lets no unknown field
 * in. The order here is the order on the screen.
 */
const RECEBIMENTOS: [nome: string, campo: keyof TotaisFaturamento][] = [
  ['Dinheiro', 'totalDinheiro'],
  ['Maquininha', 'totalCartao'],
  ['Chave Pix', 'totalPix'],
  ['Pagamento automático via Pix', 'totalPixOnline'],
  ['Pagamento pelo app', 'totalOnline'],
];

const procurarCliente = procurarPor<Pedido>(({ cliente }) => [cliente?.nome]);

/** What was sold in a period, with its orders. */
@Component({
  selector: 'page-detail-relatorio',
  imports: [
    BotaoExportar,
    CabecalhoTela,
    CampoDeBusca,
    EscolhaJanela,
    EscolhaPeriodo,
    IonContent,
    IonList,
    IonSpinner,
    LinhaDaVenda,
    MaisLinhas,
  ],
  templateUrl: './detail-relatorio.page.html',
  styleUrl: '../relatorio.scss',
})
export class DetailRelatorioPage {
  private readonly relatorioFinanceiroService = inject(RelatorioFinanceiroService);
  private readonly pedidoService = inject(PedidoService);
  private readonly localService = inject(LocalService);
  private readonly acaoService = inject(AcaoService);
  private readonly msgService = inject(MsgService);

  protected readonly periodos = TODOS_OS_PERIODOS;
  protected readonly periodo = signal<Periodo | undefined>(undefined);
  protected readonly janela = signal<Janela | undefined>(undefined);
  private readonly escolhaPeriodo = viewChild.required(EscolhaPeriodo);
  private readonly escolhaJanela = viewChild.required(EscolhaJanela);

  private readonly leitura = new Leitura(
    (alcance: Alcance) => this.lerVendas(alcance),
    'Não foi possível carregar o relatório. Tente novamente.',
  );
  /**
   * A search counts as loading too, since its result is not whole until all orders are there.
   */
  protected readonly loading = computed(() => this.leitura.carregando() || this.procurando());

  /** What is being looked for; the orders of the whole period are read for it. */
  protected readonly termoPesquisa = signal('');
  /**
   * True while a search reads the remaining orders; it also keeps a second search from starting
   * the same reading.
   */
  protected readonly procurando = signal(false);
  protected readonly exibirPesquisarCliente = computed(() => {
    const periodo = this.periodo();
    return periodo && diasEntre(periodo.inicio, periodo.termino) <= MAXIMO_DE_DIAS_NA_BUSCA;
  });

  /**
   * Empty until the sums have arrived, even if the first page was sooner, because `vendas` is
   * handed out together with them.
   */
  protected readonly pedidos = computed(() => this.leitura.dados()?.vendas.pedidos() ?? []);
  /** Those of which a page could not be read: else they would be asked for again and again. */
  private readonly interrompidas = signal<VendasDoPeriodo | undefined>(undefined);
  /**
   * Tells a list that is still on its way from one that has no orders.
   */
  protected readonly listando = computed(() => !this.pedidos().length && this.leitura.dados()?.vendas.lendo());
  private readonly encontrados = computed(() => procurarCliente([...this.pedidos()], this.termoPesquisa()));
  protected readonly paginas = new Paginas(this.encontrados);

  /** The back end knows those of the period; those of one customer are added up from the orders that were found. */
  protected readonly faturamento = computed(() => {
    // A search passes over the sums of the back end, which cover every customer of the period.
    const totais = this.termoPesquisa() ? undefined : this.leitura.dados()?.totais;
    // Before a reading has ended this adds up an empty list, so whoever uses the sums gets an
    // object and not undefined.
    return totais ?? totaisDe(new Faturamento().somar(this.encontrados()).resposta());
  });
  protected readonly recebimentos = computed(() => {
    const faturamento = this.faturamento();
    // The sixth row is there only when some money has no stated way of payment; with 0 there are
    // five.
    const outros: typeof RECEBIMENTOS = faturamento.totalNaoInformado ? [['Não informado', 'totalNaoInformado']] : [];
    return [...RECEBIMENTOS, ...outros].map(([nome, campo]) => ({ nome, valor: dinheiro(faturamento[campo]) }));
  });
  protected readonly aviso = computed(() => {
    // Silent while orders are counted and also before anything was read, so that no period is
    // called empty too soon.
    if (this.faturamento().qntPedidos || !this.leitura.dados()) return undefined;
    // 'Nenhum resultado' needs orders among which the search found none. In a period without
    // orders a term changes nothing, and the other text shows.
    return this.termoPesquisa() && this.pedidos().length ? 'Nenhum resultado' : 'Nenhuma venda registrada';
  });

  protected readonly dinheiro = dinheiro;

  constructor() {
    const uid = inject(AuthService).usuario?.uid ?? null;
    inject(AnalyticsService).enviarEvento(EventoAnalytics.listarPedidosFaturamento, { uid });
    // As soon as everything that was read shows, the next orders are fetched.
    effect(() => {
      const vendas = this.leitura.dados()?.vendas;
      // A list whose page failed is still incomplete and no longer reading, so without the check
      // of `interrompidas` this effect would start it anew each time.
      if (!vendas || vendas === this.interrompidas() || !this.paginas.completa()) return;
      // `listar` runs at once up to its first wait. Untracked, the signals it reads on the way do
      // not become triggers of this effect.
      if (!vendas.completas() && !vendas.lendo()) untracked(() => void this.listar(vendas));
    });
  }

  protected mudarPeriodo(periodo: Periodo | undefined): void {
    this.periodo.set(periodo);
    this.termoPesquisa.set('');
    // A long period may take its time, so the person is told before the reading starts.
    if (periodo && diasEntre(periodo.inicio, periodo.termino) > MAIS_QUE_MEIO_ANO) {
      this.msgService.exibirAndamento('Estamos preparando o relatório...');
    }
    // Whoever types dates means whole days. Without the window the period is read below.
    if (this.escolhaPeriodo().personalizado()) {
      // The field and the signal are both emptied: the one is what the person sees, the other what
      // `buscarPorData` reads.
      this.escolhaJanela().limpar();
      this.janela.set(undefined);
    }
    this.buscarPorData();
  }

  /**
   * The period stays as it is; an undefined window brings back its whole days.
   */
  protected mudarJanela(janela: Janela | undefined): void {
    this.janela.set(janela);
    this.termoPesquisa.set('');
    this.buscarPorData();
  }

  protected async pesquisar(termo: string): Promise<void> {
    this.termoPesquisa.set(termo);
    // A new term means another list, which starts at its first page.
    this.paginas.pagina.set(1);
    const vendas = this.leitura.dados()?.vendas;
    // Often the term alone is enough, as `encontrados` follows it: when it was emptied, when all
    // orders are there, or when another search is already reading them.
    if (!termo || !vendas || vendas.completas() || this.procurando()) return;
    this.procurando.set(true);
    try {
      await vendas.lerTodas();
    } catch (erro) {
      // Matches from a part of the orders would pass for all of them, so the term is dropped and
      // the whole period shows again.
      this.termoPesquisa.set('');
      this.acaoService.contarFalha(erro, 'Não foi possível pesquisar');
    } finally {
      this.procurando.set(false);
    }
  }

  /**
   * Needs a finished reading and a chosen period. It exports the orders of the period as they were
   * read, whether or not a search narrows the list on the screen.
   */
  protected async exportarExcel(): Promise<void> {
    const { vendas } = this.leitura.dados()!;
    const { inicio, termino } = this.periodo()!;
    const nome = `Pedidos Varu ${dataLegivel(inicio)} à ${dataLegivel(termino)}.xlsx`;
    const exportar = async () => {
      // The list may have got no further than a few pages, so the rest is read first.
      await vendas.lerTodas();
      // Having exactly the maximum brings the notice as well. The file is written only after it
      // was answered.
      if (vendas.pedidos().length >= MAXIMO_DE_PEDIDOS) await this.avisarDoMaximo();
      const pedidos = vendas.pedidos().slice(0, MAXIMO_DE_PEDIDOS);
      await salvarPlanilha(nome, planilhaDosPedidos(pedidos, this.localService.local?.fidelidade));
    };
    // The reading, the notice and the writing are one action, so a failure in any of them is told
    // as a failed export.
    await this.acaoService.executar(exportar, 'Falha ao exportar', undefined, 'Exportando...');
  }

  private async avisarDoMaximo(): Promise<void> {
    const ok = [{ texto: 'Ok', valor: true }];
    await this.msgService.decidir('Aviso!', 'Serão exportados no máximo 5 mil pedidos.', ok);
  }

  /**
   * Reads the period and the window from their signals, so callers must set both before they call
   * it.
   */
  private buscarPorData(): void {
    // Nobody takes or exports what was sold before for what is chosen now.
    this.leitura.esquecer();
    const periodo = this.periodo();
    // With no period chosen, the former figures are gone and nothing new is asked for.
    if (!periodo) return;
    this.paginas.pagina.set(1);
    const janela = this.janela();
    // With a window its own limits replace those of the whole days, and the window itself goes
    // along in the `Alcance`.
    void this.leitura.ler(janela ? { ...alcanceDaJanela(periodo, janela), janela } : limitesDe(periodo));
  }

  private async lerVendas(alcance: Alcance) {
    // A new object for each reading: the effect and `listar` compare it by identity to know which
    // reading they are dealing with.
    const vendas = new VendasDoPeriodo(this.pedidoService, alcance);
    // Not awaited, so orders and sums are fetched side by side. `listar` catches its own failures,
    // and a page that cannot be read leaves the sums standing.
    void this.listar(vendas);
    return {
      vendas,
      totais: totaisDe((await this.relatorioFinanceiroService.faturamento(alcance)) ?? {}),
    };
  }

  /** Orders are long, so the sums show before them. */
  private async listar(vendas: VendasDoPeriodo): Promise<void> {
    try {
      await vendas.lerPagina();
    } catch (erro) {
      // Stops the effect from asking for this list again. The next choice of dates brings a new
      // object, and with it a new attempt.
      this.interrompidas.set(vendas);
      // When the sums have failed too, that has been told.
      if (this.leitura.dados()?.vendas === vendas)
        this.acaoService.contarFalha(erro, 'Não foi possível listar os pedidos');
    }
  }
}
