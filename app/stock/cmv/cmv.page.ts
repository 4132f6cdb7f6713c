import { Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { dinheiro, dinheiroDigitado } from '../../core/dinheiro';
import { EscolhaPeriodo } from '../../core/forms/escolha-periodo';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import type { Periodo } from '../../core/time/periodos';
import { EstoqueService } from '../estoque.service';
import { lerRelatorio, PERIODOS_DO_ESTOQUE } from '../ler-relatorio';
import type { InsumoCmv } from '../relatorios-do-estoque';
import { TabelaDoRelatorio, type ColunaDoRelatorio } from '../tabela-do-relatorio';

const CONSUMO = 'Consumo Total (R$)';
const COLUNAS: ColunaDoRelatorio<InsumoCmv>[] = [
  { titulo: 'Código', texto: ({ codigo }) => codigo },
  { titulo: 'Nome', texto: ({ nome }) => nome },
  { titulo: 'Estoque Inicial', texto: ({ estoqueInicial }) => estoqueInicial, numerica: true },
  { titulo: 'Quantidade Compras', texto: ({ quantidadeCompras }) => quantidadeCompras, numerica: true },
  { titulo: 'Quantidade Consumida', texto: ({ quantidadeConsumida }) => quantidadeConsumida, numerica: true },
  { titulo: 'Estoque Final', texto: ({ estoqueFinal }) => estoqueFinal, numerica: true },
  { titulo: CONSUMO, texto: ({ consumoTotal }) => dinheiro(consumoTotal), numerica: true },
];

/** What the goods that were sold in a period have cost, and how much of the revenue that is. */
@Component({
  selector: 'page-cmv',
  imports: [CabecalhoTela, EscolhaPeriodo, IonContent, TabelaDoRelatorio],
  template: `
    <cabecalho-tela titulo="Relatório de CMV" />
    <ion-content>
      <escolha-periodo comDatas inicial="mesAtual" [opcoes]="periodos" (periodoChange)="buscarRelatorio($event)" />
      @if (resultado(); as resultado) {
        @if (!resultado.insumos.length) {
          <p class="aviso">Nenhum resultado encontrado</p>
        } @else if (resultado.cmv) {
          <tabela-do-relatorio
            nome="Custo da mercadoria vendida"
            [colunas]="colunas"
            [linhas]="resultado.insumos"
            [totais]="totais()"
            [totaisSob]="CONSUMO"
          />
        } @else {
          <p class="aviso">Não há histórico de compras de insumos com preço de custo informado ou vendas</p>
        }
      }
    </ion-content>
  `,
  styleUrl: '../relatorio.scss',
})
export class CmvPage {
  private readonly estoqueService = inject(EstoqueService);
  private readonly relatorio = lerRelatorio((inicio, termino) => this.estoqueService.relatorioCMV(inicio, termino));

  protected readonly periodos = PERIODOS_DO_ESTOQUE;
  protected readonly CONSUMO = CONSUMO;
  protected readonly colunas = COLUNAS;
  protected readonly resultado = this.relatorio.dados;
  protected readonly totais = computed(() => {
    const { totalInsumoConsumidos, faturamento, cmv } = this.resultado() ?? {};
    return [
      { titulo: 'Total de insumos:', texto: dinheiro(totalInsumoConsumidos) },
      { titulo: 'Faturamento:', texto: dinheiro(faturamento) },
      { titulo: 'CMV:', texto: `${dinheiroDigitado(cmv)}%` },
    ];
  });

  protected buscarRelatorio(periodo: Periodo | undefined): void {
    if (periodo) void this.relatorio.ler(periodo);
  }
}
