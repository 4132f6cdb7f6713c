/*
 * Shows a cost report for a chosen period as a table with three totals. The period picker hands
 * its choice to buscarRelatorio, which starts the reading; the answer lands in resultado, and the
 * table, the totals and the count of unpriced items are derived from it. The template tells apart
 * no answer yet, an answer without items, and an answer whose cmv is missing or zero, which gets a
 * notice instead of the table.
 */
import { Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { dinheiro, dinheiroDigitado } from '../../core/dinheiro';
import { tabela, type Coluna } from '../../core/export/tabela';
import { TabelaNaTela } from '../../core/export/tabela-na-tela';
import { EscolhaPeriodo } from '../../core/forms/escolha-periodo';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import type { Periodo } from '../../core/time/periodos';
import { EstoqueService } from '../estoque.service';
import { lerRelatorio, PERIODOS_DO_ESTOQUE } from '../ler-relatorio';
import type { InsumoCmv } from '../relatorios-do-estoque';

/**
 * One constant serves as the column's title and as totaisSob in the template, so the totals find
 * their column by that text. Changing one without the other would separate them.
 */
const CONSUMO = 'Consumo Total (R$)';
const COLUNAS: Coluna<InsumoCmv>[] = [
  { titulo: 'Código', valor: ({ codigo }) => codigo },
  { titulo: 'Nome', valor: ({ nome }) => nome },
  { titulo: 'Estoque Inicial', valor: ({ estoqueInicial }) => estoqueInicial },
  { titulo: 'Quantidade Compras', valor: ({ quantidadeCompras }) => quantidadeCompras },
  { titulo: 'Quantidade Consumida', valor: ({ quantidadeConsumida }) => quantidadeConsumida },
  { titulo: 'Estoque Final', valor: ({ estoqueFinal }) => estoqueFinal },
  { titulo: CONSUMO, valor: ({ consumoTotal }) => consumoTotal, tipo: 'dinheiro' },
];

/** What the goods that were sold in a period have cost, and how much of the revenue that is. */
@Component({
  selector: 'page-cmv',
  imports: [CabecalhoTela, EscolhaPeriodo, IonContent, TabelaNaTela],
  template: `
    <cabecalho-tela titulo="Relatório de CMV" />
    <ion-content>
      <escolha-periodo comDatas inicial="mesAtual" [opcoes]="periodos" (periodoChange)="buscarRelatorio($event)" />
      @if (resultado(); as resultado) {
        @if (!resultado.insumos.length) {
          <p class="aviso">Nenhum resultado encontrado</p>
        } @else if (resultado.cmv) {
          <section>
            <tabela-na-tela
              nome="Custo da mercadoria vendida"
              [principal]="1"
              [tabela]="tabela()"
              [totais]="totais()"
              [totaisSob]="CONSUMO"
            />
            @if (semPreco(); as quantos) {
              <p>O total não inclui {{ quantos }} insumo(s) consumido(s) sem preço de custo.</p>
            }
          </section>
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
  /**
   * The service call is wrapped in a function because the dates are known only when a period is
   * read.
   */
  private readonly relatorio = lerRelatorio((inicio, termino) => this.estoqueService.relatorioCMV(inicio, termino));

  protected readonly periodos = PERIODOS_DO_ESTOQUE;
  /**
   * Templates reach members of the class, not constants of the module, hence this copy.
   */
  protected readonly CONSUMO = CONSUMO;
  protected readonly resultado = this.relatorio.dados;
  /**
   * Before the first answer the table is built from an empty list, so it needs no case of its own.
   */
  protected readonly tabela = computed(() => tabela(this.resultado()?.insumos ?? [], COLUNAS));
  /**
   * Counts the items that were consumed but have a total of zero or none. With one item consumed 4
   * times for 20, one consumed twice without a total and one not consumed, the result is 1. At 0
   * the template leaves the remark out.
   */
  protected readonly semPreco = computed(() => {
    const consumidos = this.resultado()?.insumos.filter(({ quantidadeConsumida }) => quantidadeConsumida) ?? [];
    return consumidos.filter(({ consumoTotal }) => !consumoTotal).length;
  });
  /**
   * Until a report is there, all three values are undefined. The template does not show them then,
   * since the table appears only for a result with items and a cmv.
   */
  protected readonly totais = computed(() => {
    const { totalInsumoConsumidos, faturamento, cmv } = this.resultado() ?? {};
    return [
      { titulo: 'Total de insumos:', texto: dinheiro(totalInsumoConsumidos) },
      { titulo: 'Faturamento:', texto: dinheiro(faturamento) },
      { titulo: 'CMV:', texto: `${dinheiroDigitado(cmv)}%` },
    ];
  });

  protected buscarRelatorio(periodo: Periodo | undefined): void {
    // A choice that yields no period starts no reading, and the earlier result stays.
    if (periodo) void this.relatorio.ler(periodo);
  }
}
