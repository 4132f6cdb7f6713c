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
import { dinheiro, dinheiroDigitado } from '../../core/dinheiro';
import { EscolhaPeriodo } from '../../core/forms/escolha-periodo';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import type { Periodo } from '../../core/time/periodos';
import { EstoqueService } from '../estoque.service';
import { lerRelatorio, PERIODOS_DO_ESTOQUE } from '../ler-relatorio';
import type { Curva, ProdutoCurvaAbc } from '../relatorios-do-estoque';
import { TabelaDoRelatorio, type ColunaDoRelatorio } from '../tabela-do-relatorio';

addIcons({ cart, cash });

const COLUNAS: ColunaDoRelatorio<ProdutoCurvaAbc>[] = [
  { titulo: 'Código', texto: ({ codigo }) => codigo },
  { titulo: 'Nome', texto: ({ nome }) => nome },
  { titulo: 'Quantidade', texto: ({ quantidade }) => quantidade, numerica: true },
  { titulo: 'Unidade de Medida', texto: ({ unidadeMedida }) => unidadeMedida },
  { titulo: 'Preço Médio', texto: ({ precoUnitarioMedio }) => dinheiro(precoUnitarioMedio), numerica: true },
  { titulo: 'Total', texto: ({ total }) => dinheiro(total), numerica: true },
  { titulo: 'Participação em %', texto: ({ percentualValorTotal }) => porcento(percentualValorTotal), numerica: true },
  {
    titulo: 'Participação em % Acumulada',
    texto: ({ percentualAcumulado }) => porcento(percentualAcumulado),
    numerica: true,
  },
  { titulo: 'Curva', texto: ({ curva }) => curva, classe: ({ curva }) => `curva-${curva}` },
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
    TabelaDoRelatorio,
  ],
  templateUrl: './curva-abc.page.html',
  styleUrl: '../relatorio.scss',
})
export class CurvaAbcPage {
  private readonly estoqueService = inject(EstoqueService);
  private readonly relatorio = lerRelatorio(async (inicio, termino) => {
    const curva = this.exibir();
    return { curva, ...(await this.estoqueService.relatorioCurvaABC(curva, inicio, termino)) };
  });

  protected readonly periodos = PERIODOS_DO_ESTOQUE;
  protected readonly colunas = COLUNAS;
  protected readonly periodo = signal<Periodo | undefined>(undefined);
  protected readonly exibir = signal<Curva>('Vendas');
  protected readonly conteudo = signal<'tabela' | 'grafico'>('tabela');
  /** How often the chart was opened. */
  private readonly aberturas = signal(0);
  /** Sales are not shown as costs when these could not be read. */
  protected readonly resultado = computed(() => {
    const resultado = this.relatorio.dados();
    return resultado?.curva === this.exibir() ? resultado : undefined;
  });
  protected readonly grafico = computed((): DadosDoGrafico => {
    const produtos = this.resultado()?.produtos ?? [];
    const valores = (membro: 'percentualValorTotal' | 'percentualAcumulado') => produtos.map((linha) => linha[membro]);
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
    const periodo = this.periodo();
    if (periodo) void this.relatorio.ler(periodo);
  }

  protected escolherCurva(curva: Curva): void {
    this.exibir.set(curva);
    this.buscarRelatorio();
  }

  protected exibirTabela(): void {
    this.conteudo.set('tabela');
  }

  protected toggleVendas(): void {
    if (this.conteudo() === 'grafico') return this.exibirTabela();
    this.conteudo.set('grafico');
    if (this.resultado()?.produtos.length) this.aberturas.update((vezes) => vezes + 1);
  }
}

function porcento(valor: number): string {
  return `${dinheiroDigitado(valor)}%`;
}
