/*
 * Reads the figures of one period in a single `Leitura` and derives all that is shown from them
 * through computed signals. Choosing a period forgets the former reading and starts the next; the
 * indicators, results and chart sections then follow from that one answer without further
 * requests. The opened tabs are remembered apart from the selected one, and charts are built just
 * for those that were opened.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { addIcons } from 'ionicons';
import {
  addOutline,
  briefcaseOutline,
  cashOutline,
  closeOutline,
  documentOutline,
  logoUsd,
  pieChartOutline,
  removeOutline,
  restaurantOutline,
  statsChartOutline,
} from 'ionicons/icons';
import { LocalService } from '../../core/business-document/local.service';
import { Grafico } from '../../core/charts/grafico';
import { Leitura } from '../../core/data/leitura';
import { dinheiro } from '../../core/dinheiro';
import { EscolhaPeriodo } from '../../core/forms/escolha-periodo';
import { numeroLegivel } from '../../core/numero-legivel';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import type { NomeDoPeriodo, Periodo } from '../../core/time/periodos';
import { despesaAPagar } from '../dados-negocio';
import { RelatorioFinanceiroService } from '../relatorio-financeiro.service';
import { graficosDasDespesas, graficosDosRecebimentos, graficosGerais } from './graficos-do-negocio';

// `ion-icon` finds an icon by name once it is registered; ionicons turns the keys into dashed
// names, so `addOutline` answers to 'add-outline'.
addIcons({
  addOutline,
  briefcaseOutline,
  cashOutline,
  closeOutline,
  documentOutline,
  logoUsd,
  pieChartOutline,
  removeOutline,
  restaurantOutline,
  statsChartOutline,
});

/**
 * `as const` keeps the literal values, from which `Aba` is drawn. A new tab here also needs its
 * entry in `graficos` below.
 */
const ABAS = [
  { valor: 'geral', nome: 'Visão Geral', icone: 'stats-chart-outline' },
  { valor: 'recebimentos', nome: 'Recebimentos', icone: 'pie-chart-outline' },
  { valor: 'receitasDespesas', nome: 'Receitas e Despesas', icone: 'logo-usd' },
] as const;
type Aba = (typeof ABAS)[number]['valor'];

/** How the business was doing in a period: what it sold, what came in and what it spent. */
@Component({
  selector: 'page-dados-negocio',
  imports: [
    CabecalhoTela,
    EscolhaPeriodo,
    Grafico,
    IonContent,
    IonIcon,
    IonLabel,
    IonSegment,
    IonSegmentButton,
    IonSpinner,
  ],
  templateUrl: './dados-negocio.page.html',
  styleUrl: './dados-negocio.page.scss',
})
export class DadosNegocioPage {
  private readonly relatorioFinanceiroService = inject(RelatorioFinanceiroService);
  /**
   * Undefined until the business document first arrives; the charts by card brand accept that and
   * have no slices until then.
   */
  private readonly local = toSignal(inject(LocalService).local$);

  protected readonly abas = ABAS;
  protected readonly periodos: NomeDoPeriodo[] = ['hoje', 'ontem', 'semanaAtual', 'mesAtual', 'mesPassado', 'anoAtual'];
  protected readonly aba = signal<Aba>('geral');
  /** Their charts are drawn, and wait for the person to come back. */
  private readonly abertas = signal<readonly Aba[]>(['geral']);

  /**
   * The period is returned with its figures, because the expense charts write its dates as their
   * label and both must stem from the same reading.
   */
  protected readonly leitura = new Leitura(
    async (periodo: Periodo) => ({ periodo, negocio: await this.relatorioFinanceiroService.dadosNegocio(periodo) }),
    'Ocorreu um erro inesperado. Verifque sua conexão com internet ou contate o suporte!',
  );
  protected readonly negocio = computed(() => this.leitura.dados()?.negocio);
  /**
   * One section for each opened tab, in the order of opening. It is worked out again when the
   * figures or the opened tabs change, and on a change of the business document once the receipts
   * tab is open.
   */
  protected readonly secoes = computed(() => {
    const { periodo, negocio } = this.leitura.dados() ?? {};
    if (!periodo || !negocio) return [];
    // Functions, not finished charts: a tab that was not opened costs no work.
    const graficos = {
      geral: () => graficosGerais(negocio),
      recebimentos: () => graficosDosRecebimentos(negocio, this.local()?.tipoCartoes),
      receitasDespesas: () => graficosDasDespesas(negocio, periodo),
    };
    return this.abertas().map((aba) => ({ aba, graficos: graficos[aba]() }));
  });

  protected readonly indicadores = computed(() => {
    // The defaults stand in for both a reading that has not ended and a period without sales.
    const { faturamento: { total } = {}, pedidos } = this.negocio() ?? {};
    // A missing total leaves the first value empty, while a total of 0 is still written as an
    // amount.
    return [
      { nome: 'Faturamento', icone: 'cash-outline', valor: total === undefined ? '' : dinheiro(total) },
      { nome: 'Pedidos Atendidos', icone: 'briefcase-outline', valor: pedidos?.pedidosAtendidos },
      { nome: 'Ticket Médio', icone: 'document-outline', valor: dinheiro(pedidos?.ticketMedio) },
      { nome: 'Média de Pedidos', icone: 'restaurant-outline', valor: numeroLegivel(pedidos?.mediaPedidos ?? 0) },
    ];
  });
  /**
   * With 100 due and 30 paid, the expenses show 30 with 100 expected, and the balance shows 70
   * still to pay. Had 250 been paid, the rest would be 0 and not negative.
   */
  protected readonly resultados = computed(() => {
    const { receita, despesas, saldo } = this.negocio() ?? {};
    const { totalDespesas = 0, totalDespesasPrevista = 0 } = despesas ?? {};
    return [
      {
        tipo: 'receitas',
        nome: 'Receitas',
        icone: 'add-outline',
        valor: dinheiro(receita?.total),
        detalhe: 'Data efetiva do crédito',
      },
      {
        tipo: 'despesas',
        nome: 'Despesas',
        icone: 'remove-outline',
        valor: dinheiro(totalDespesas),
        detalhe: `${dinheiro(totalDespesasPrevista)} Previsto`,
      },
      {
        tipo: 'saldo',
        nome: 'Saldo',
        icone: 'logo-usd',
        valor: dinheiro(saldo),
        detalhe: `- ${dinheiro(despesaAPagar({ despesas }))} Despesa Prevista`,
      },
    ];
  });

  protected buscarDadosRelatorios(periodo: Periodo | undefined): void {
    // The figures of one period never stand under the dates of another.
    this.leitura.esquecer();
    // Not awaited, as the outcome reaches the screen through the signals of `leitura`.
    if (periodo) void this.leitura.ler(periodo);
  }

  protected abrir(aba: Aba): void {
    this.aba.set(aba);
    // Tabs are added once and not taken out again: opening 'recebimentos' twice leaves 'geral' and
    // 'recebimentos'. The list is replaced and not pushed to, since a signal notices a new array
    // but not a changed one.
    if (!this.abertas().includes(aba)) this.abertas.update((abertas) => [...abertas, aba]);
  }
}
