/*
 * Shows one year's income statement as a table with a column for each month, and lets the person
 * step from year to year. A single signal holds a day of the shown year; the year in the heading
 * and the test for the current month derive from it. Setting that day loads nothing by itself, so
 * `ler` has to be called afterwards, as the constructor and the arrows do. The table is computed
 * from the months that the reading holds, and a spinner takes its place while the reading is under
 * way.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { Leitura } from '../../core/data/leitura';
import { tabela, type Coluna } from '../../core/export/tabela';
import { TabelaNaTela } from '../../core/export/tabela-na-tela';
import { EntreSetas } from '../../core/forms/entre-setas';
import { BotaoAlternaMenu } from '../../core/screens/botao-alterna-menu';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { somarMeses } from '../../core/time/calendario';
import { diaEm, momentoDe } from '../../core/time/fuso';
import { MESES_CURTOS } from '../../core/time/meses';
import type { DreMes } from '../dre';
import { DreService } from '../dre.service';

/**
 * The order here is the order of the rows. The second entry picks the field of the month, and its
 * type makes a misspelt field fail to compile.
 */
const LINHAS: [nome: string, campo: keyof DreMes][] = [
  ['RECEITA OPERACIONAL BRUTA', 'receitaBruta'],
  ['PEDIDOS', 'pedidos'],
  ['OUTRAS RECEITAS', 'outrasReceitas'],
  ['IMPOSTOS', 'impostos'],
  ['RECEITA OPERACIONAL LÍQUIDA', 'receitaOperacionalLiquida'],
  ['CUSTO MERCADORIA VENDIDA', 'cmv'],
  ['LUCRO/PREJUÍZO BRUTO', 'lucroBruto'],
  ['DESPESAS OPERACIONAIS', 'despesasOperacional'],
  ['LUCRO/PREJUÍZO OPERACIONAL', 'lucroOperacional'],
  ['MARGEM OPERACIONAL(%)', 'margemOperacional'],
  ['DESPESAS FINANCEIRAS', 'despesasFinanceira'],
  ['DESPESAS COMERCIAIS', 'despesasComercial'],
  ['DESPESAS PESSOAIS', 'despesasPessoal'],
  ['LUCRO/PREJUÍZO LÍQUIDO', 'lucroLiquido'],
  ['ACUMULADO', 'lucroLiquidoAcumulado'],
];

/** What is left of a year's revenue, month by month. */
@Component({
  selector: 'page-dre-financeiro',
  imports: [BotaoAlternaMenu, CabecalhoTela, EntreSetas, IonContent, IonSpinner, TabelaNaTela],
  template: `
    <cabecalho-tela titulo="DRE">
      <botao-alterna-menu />
    </cabecalho-tela>
    <ion-content>
      <section class="periodo">
        <entre-setas anterior="Ano anterior" proximo="Próximo ano" (passo)="somarAnos($event)">
          {{ ano() }}
        </entre-setas>
      </section>
      @if (dre.carregando()) {
        <ion-spinner aria-label="Carregando" />
      } @else {
        <section>
          <tabela-na-tela
            nome="Demonstração do Resultado do Exercício"
            comNomes
            [tabela]="tabela()"
            [desde]="mesAtual()"
          />
        </section>
      }
    </ion-content>
  `,
  styleUrl: '../extrato.scss',
})
export class DreFinanceiroPage {
  private readonly dreService = inject(DreService);

  /** A day of the year that is shown. */
  private readonly dataFiltro = signal(diaEm(new Date()));
  protected readonly ano = computed(() => this.dataFiltro().slice(0, 4));
  protected readonly dre = new Leitura(
    (dia: string) => this.dreService.gerar(momentoDe(dia)),
    'Ocorreu um erro para gerar o DRE, solicite suporte!',
  );
  /**
   * The month's number while the current year is shown, otherwise undefined. In March, "03"
   * becomes 3, which is also March's position among the columns, because position 0 holds the
   * names of the rows.
   */
  protected readonly mesAtual = computed(() => {
    const hoje = diaEm(new Date());
    return hoje.startsWith(this.ano()) ? Number(hoje.slice(5, 7)) : undefined;
  });
  protected readonly tabela = computed(() => {
    const meses = this.dre.dados() ?? [];
    return tabela(LINHAS, [
      { titulo: 'Demonstração do Resultado do Exercício', valor: ([nome]) => nome },
      ...MESES_CURTOS.map((titulo, mes): Coluna<(typeof LINHAS)[0]> => {
        return {
          titulo,
          // Months are matched by position alone, so the answer must begin with January and leave
          // no gaps. If it holds three months, positions 3 to 11 give undefined instead of
          // failing.
          valor: ([, campo]) => meses[mes]?.[campo],
          tipo: ([, campo]) => (campo === 'margemOperacional' ? 'porcentagem' : 'dinheiro'),
        };
      }),
    ]);
  });

  constructor() {
    void this.dre.ler(this.dataFiltro());
  }

  protected somarAnos(quantos: number): void {
    // Steps count years while the calendar helper counts months: a step of -1 moves the day by
    // -12.
    this.dataFiltro.update((dia) => somarMeses(dia, quantos * 12));
    void this.dre.ler(this.dataFiltro());
  }
}
