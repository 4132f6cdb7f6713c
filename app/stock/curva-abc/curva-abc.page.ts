/*
 * Shows one report as a table or a chart, for a chosen period and a chosen curve. Choosing a curve
 * sets exibir and reads again for the current period, and the answer is labelled with the curve it
 * was asked for. The table and the chart both derive from resultado, which is empty as long as
 * that label and exibir differ. Switching between table and chart changes only conteudo and reads
 * nothing.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { addIcons } from 'ionicons';
import { cart, cash } from 'ionicons/icons';
import type { DadosDoGrafico } from '../../core/charts/dados-do-grafico';
import { Grafico } from '../../core/charts/grafico';
import { dinheiro } from '../../core/dinheiro';
import { tabela, type Coluna } from '../../core/export/tabela';
import { TabelaNaTela } from '../../core/export/tabela-na-tela';
import { EscolhaPeriodo } from '../../core/forms/escolha-periodo';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import type { Periodo } from '../../core/time/periodos';
import { EstoqueService } from '../estoque.service';
import { lerRelatorio, PERIODOS_DO_ESTOQUE } from '../ler-relatorio';
import { tipoDaQuantidade } from '../quantidade-estoque';
import type { Curva, ProdutoCurvaAbc } from '../relatorios-do-estoque';

// Ionicons are found by name only once registered, so this runs as the module loads, before the
// template is drawn.
addIcons({ cart, cash });

/**
 * The keys are the classes a row can have in its curva. They are not the values of the signal
 * exibir, such as Vendas, which names the report.
 */
const MARCAS = { A: 'verde', B: 'amarela', C: 'vermelha' } as const;
const COLUNAS: Coluna<ProdutoCurvaAbc>[] = [
  { titulo: 'Código', valor: ({ codigo }) => codigo },
  { titulo: 'Nome', valor: ({ nome }) => nome },
  { titulo: 'Quantidade', valor: ({ quantidade }) => quantidade, tipo: tipoDaQuantidade },
  { titulo: 'Unidade de Medida', valor: ({ unidadeMedida }) => unidadeMedida },
  { titulo: 'Preço Médio', valor: ({ precoUnitarioMedio }) => precoUnitarioMedio, tipo: 'dinheiro' },
  { titulo: 'Total', valor: ({ total }) => total, tipo: 'dinheiro' },
  { titulo: 'Participação em %', valor: ({ percentualValorTotal }) => percentualValorTotal, tipo: 'porcentagem' },
  {
    titulo: 'Participação em % Acumulada',
    // The running share up to and including a row depends on the order of the rows, which are
    // passed on as the service delivers them.
    valor: ({ percentualAcumulado }) => percentualAcumulado,
    tipo: 'porcentagem',
  },
  { titulo: 'Curva', valor: ({ curva }) => curva, marca: ({ curva }) => MARCAS[curva] },
];

/** The few stock items that make up most of a period's sales or costs, and the many that make up the rest. */
@Component({
  selector: 'page-curva-abc',
  imports: [
    CabecalhoTela,
    EscolhaPeriodo,
    Grafico,
    IonButton,
    IonContent,
    IonIcon,
    IonLabel,
    IonSegment,
    IonSegmentButton,
    TabelaNaTela,
  ],
  templateUrl: './curva-abc.page.html',
  styleUrl: '../relatorio.scss',
})
export class CurvaAbcPage {
  private readonly estoqueService = inject(EstoqueService);
  private readonly relatorio = lerRelatorio(async (inicio, termino) => {
    // Taken before the wait, so that the answer carries the curve it was asked for even if the
    // person picks another one meanwhile.
    const curva = this.exibir();
    return { curva, ...(await this.estoqueService.relatorioCurvaABC(curva, inicio, termino)) };
  });

  protected readonly periodos = PERIODOS_DO_ESTOQUE;
  /**
   * Kept apart from the reading, because a change of curve has to read the same period again.
   */
  protected readonly periodo = signal<Periodo | undefined>(undefined);
  protected readonly exibir = signal<Curva>('Vendas');
  protected readonly conteudo = signal<'tabela' | 'grafico'>('tabela');
  /** How often the chart was opened. */
  private readonly aberturas = signal(0);
  /** Sales are not shown as costs when these could not be read. */
  protected readonly resultado = computed(() => {
    // If Vendas has been read and exibir has since changed, the labels differ and this is
    // undefined until a reading for the new curve arrives. If that one fails, it stays undefined.
    const resultado = this.relatorio.dados();
    return resultado?.curva === this.exibir() ? resultado : undefined;
  });
  protected readonly tabela = computed(() => tabela(this.resultado()?.produtos ?? [], COLUNAS));
  /**
   * Names and both series are drawn from the same list in the same order, so position n belongs to
   * one product in all three.
   */
  protected readonly grafico = computed((): DadosDoGrafico => {
    const produtos = this.resultado()?.produtos ?? [];
    const valores = (membro: 'percentualValorTotal' | 'percentualAcumulado') => produtos.map((linha) => linha[membro]);
    // The series names stay bare at the first counted opening and end in a percent sign from the
    // second on. As aberturas is a signal, the chart's data is computed anew when it grows.
    const sinal = this.aberturas() > 1 ? ' %' : '';
    return {
      rotulos: produtos.map(({ nome }) => nome),
      nomesInclinados: true,
      series: [
        {
          nome: `Participação em Vendas${sinal}`,
          valores: valores('percentualValorTotal'),
          cor: '#13bdfe',
          linha: false,
        },
        { nome: `Participação Acumulada${sinal}`, valores: valores('percentualAcumulado'), cor: '#f24d18' },
      ],
      tipo: 'porcentagem',
    };
  });
  protected readonly dinheiro = dinheiro;

  protected buscarRelatorio(): void {
    // Without a period nothing is read, but a curve chosen by then is kept and applies to the next
    // reading.
    const periodo = this.periodo();
    if (periodo) void this.relatorio.ler(periodo);
  }

  protected escolherCurva(curva: Curva): void {
    // Set first, because the reading takes the curve from exibir at the moment it starts.
    this.exibir.set(curva);
    this.buscarRelatorio();
  }

  protected exibirTabela(): void {
    this.conteudo.set('tabela');
  }

  protected toggleVendas(): void {
    // The same control opens the chart and closes it. Going back to the table does not count as an
    // opening.
    if (this.conteudo() === 'grafico') return this.exibirTabela();
    this.conteudo.set('grafico');
    // An opening without products is not counted, so aberturas tells how often the chart was
    // opened with something to show.
    if (this.resultado()?.produtos.length) this.aberturas.update((vezes) => vezes + 1);
  }
}
