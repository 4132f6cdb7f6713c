/*
 * Shows the cash flow in one of two tables, steered by two signals: a day as text, and whether the
 * days or the months are wanted. Each change of either signal is followed by montar, which starts
 * a read through the Leitura of the chosen view. The tables, the headings and the waiting state
 * are computed from those signals and from what was read. The amounts and their totals come ready
 * from the service; here they are only laid out in columns.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { addIcons } from 'ionicons';
import { searchOutline } from 'ionicons/icons';
import { Leitura } from '../../core/data/leitura';
import { tabela, type Coluna } from '../../core/export/tabela';
import { TabelaNaTela } from '../../core/export/tabela-na-tela';
import { EntreSetas } from '../../core/forms/entre-setas';
import { BotaoAlternaMenu } from '../../core/screens/botao-alterna-menu';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { dataLegivel, diaDaSemana, somarMeses } from '../../core/time/calendario';
import { diaEm, momentoDe } from '../../core/time/fuso';
import { MESES, MESES_CURTOS } from '../../core/time/meses';
import type { FluxoMensal, LinhaFluxoDiario, SomaFluxoDiario, ValorFluxo } from '../fluxo-caixa';
import { FluxoCaixaService } from '../fluxo-caixa.service';

addIcons({ searchOutline });

const FALHA = 'Ocorreu um erro para gerar o Fluxo, solicite suporte!';

/**
 * Sunday has to stay first, because nomeDoDia takes the name by its place in this list.
 */
const SEMANA = ['domingo', 'segunda-feira', 'terça-feira', 'quarta-feira', 'quinta-feira', 'sexta-feira', 'sábado'];

const LINHAS: { nome: string; campo: keyof FluxoMensal }[] = [
  { nome: 'Pedidos', campo: 'pedidos' },
  { nome: 'Outras Receitas', campo: 'receitas' },
  { nome: 'Total de Entradas', campo: 'faturamento' },
  { nome: 'Despesas', campo: 'despesas' },
  { nome: 'Resultado', campo: 'resultado' },
];

/**
 * The order is shared by the columns of the daily table and the cells of its total row, so both
 * stay aligned when it changes.
 */
const COLUNAS_DO_DIA: [titulo: string, campo: keyof SomaFluxoDiario][] = [
  ['Recebimentos', 'recebimentos'],
  ['A pagar', 'pagar'],
  ['Pago', 'pagos'],
  ['Saldo Previsto', 'previsto'],
  ['Saldo Realizado', 'realizado'],
];

/** What comes in and goes out, planned and real: the months of a year, or the days of a month. */
@Component({
  selector: 'page-fluxo-caixa',
  imports: [BotaoAlternaMenu, CabecalhoTela, EntreSetas, IonButton, IonContent, IonIcon, IonSpinner, TabelaNaTela],
  templateUrl: './fluxo-caixa.page.html',
  styleUrl: '../extrato.scss',
})
export class FluxoCaixaPage {
  private readonly fluxoCaixaService = inject(FluxoCaixaService);
  private readonly navegacao = inject(NavegacaoService);

  protected readonly porDia = signal(false);
  /** A day of the month and year that are shown. */
  private readonly dataFiltro = signal(diaEm(new Date()));
  /**
   * The day is a text with the year in its first four characters and the month in the sixth and
   * seventh: "2024-03-10" gives "2024", and "03" leads to MESES[2].
   */
  protected readonly ano = computed(() => this.dataFiltro().slice(0, 4));
  protected readonly nomeDoMes = computed(() => MESES[Number(this.dataFiltro().slice(5, 7)) - 1]!.toLowerCase());

  private readonly mensal = new Leitura((dia: string) => this.fluxoCaixaService.gerarMensal(momentoDe(dia)), FALHA);
  private readonly diario = new Leitura((dia: string) => this.fluxoCaixaService.gerarDiario(momentoDe(dia)), FALHA);
  /**
   * Follows only the view that is shown; a read still running for the other one doesn't count.
   */
  protected readonly loading = computed(() => (this.porDia() ? this.diario : this.mensal).carregando());

  /**
   * Thirteen places, as in each line of FluxoMensal: 0 to 11 are the months and 12 is the total.
   */
  protected readonly meses = [...MESES_CURTOS, 'TOTAL'];
  protected readonly tabelaMensal = computed(() => {
    const fluxo = this.mensal.dados();
    // Makes the reader of one column. Before the data has arrived, or where an amount is missing,
    // the cell gets undefined rather than zero.
    const valores = (campo: keyof ValorFluxo, mes: number): Coluna<(typeof LINHAS)[0]>['valor'] => {
      return (linha) => fluxo?.[linha.campo][mes]?.[campo];
    };
    return tabela(LINHAS, [
      { titulo: 'Fluxo', valor: ({ nome }) => nome },
      ...this.meses.flatMap((_, mes) => [
        { titulo: 'Previsto', valor: valores('previsto', mes), tipo: 'dinheiro' as const },
        { titulo: 'Realizado', valor: valores('realizado', mes), tipo: 'dinheiro' as const },
      ]),
    ]);
  });

  /** The first of its two columns, in the year that runs. */
  protected readonly mesAtual = computed(() => {
    const hoje = diaEm(new Date());
    // Column 0 holds the names and each month takes two, so March gives 3 * 2 - 1 = 5, with its
    // planned amount in column 5 and the real one in 6. Another year gives undefined.
    return hoje.startsWith(this.ano()) ? Number(hoje.slice(5, 7)) * 2 - 1 : undefined;
  });

  protected readonly dias = computed(() => this.diario.dados()?.todos);
  protected readonly tabelaDiaria = computed(() => {
    const soma = this.diario.dados()?.soma;
    const doDia = tabela(this.dias() ?? [], [
      { titulo: 'Data', valor: nomeDoDia },
      ...COLUNAS_DO_DIA.map(([titulo, campo]): Coluna<LinhaFluxoDiario> => {
        // Unlike in the monthly table, a missing amount counts as zero here.
        return { titulo, valor: (linha) => linha[campo] ?? 0, tipo: 'dinheiro' };
      }),
    ]);
    const totais = COLUNAS_DO_DIA.map(([, campo]) => ({ tipo: 'dinheiro' as const, valor: soma?.[campo] ?? 0 }));
    // The text cell stands under the date, which keeps the five sums under their own columns.
    return { ...doDia, total: [{ tipo: 'texto' as const, valor: 'Total' }, ...totais] };
  });

  constructor() {
    this.montar();
  }

  /** From the months to the days, or back. */
  protected setTipo(): void {
    this.porDia.update((porDia) => !porDia);
    this.montar();
  }

  protected somarMeses(quantos: number): void {
    // The date must change before montar, which reads it at once. The bare name is the imported
    // function, not this method.
    this.dataFiltro.update((dia) => somarMeses(dia, quantos));
    this.montar();
  }

  protected async verDiaFluxo(lugar: number): Promise<void> {
    // The place is an index into the days read, so this needs a loaded list and a row that exists.
    await this.navegacao.abrirModal('DiaFluxoCaixaPage', { dia: this.dias()![lugar]!.dia });
  }

  private montar(): void {
    void (this.porDia() ? this.diario : this.mensal).ler(this.dataFiltro());
  }
}

/** "10/03 - domingo" */
function nomeDoDia({ dia }: LinhaFluxoDiario): string {
  const data = diaEm(new Date(dia));
  // diaDaSemana counts from 1, while the list starts at 0: 1 becomes "domingo".
  return `${dataLegivel(data).slice(0, 5)} - ${SEMANA[diaDaSemana(data) - 1]}`;
}
