/*
 * Shows how fast stock items turn over in a chosen period. The period picker hands its choice to
 * `buscarRelatorio`, which has the reader call the stock service with the start and end. Once rows
 * are there, `tabela` is computed from them, and the template shows either the table or a notice
 * that nothing was found.
 */
import { Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { tabela, type Coluna } from '../../core/export/tabela';
import { TabelaNaTela } from '../../core/export/tabela-na-tela';
import { EscolhaPeriodo } from '../../core/forms/escolha-periodo';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import type { Periodo } from '../../core/time/periodos';
import { EstoqueService } from '../estoque.service';
import { lerRelatorio, PERIODOS_DO_ESTOQUE } from '../ler-relatorio';
import { tipoDaQuantidade } from '../quantidade-estoque';
import type { RelatorioGiroEstoque } from '../relatorios-do-estoque';

/**
 * The turnover arrives finished from the service, and nothing is calculated here.
 */
const COLUNAS: Coluna<RelatorioGiroEstoque>[] = [
  { titulo: 'Código', valor: ({ codigo }) => codigo },
  { titulo: 'Nome', valor: ({ nome }) => nome },
  { titulo: 'Unidade Medida', valor: ({ unidadeMedida }) => unidadeMedida },
  { titulo: 'Quantidade Vendida', valor: ({ totalVendas }) => totalVendas, tipo: tipoDaQuantidade },
  { titulo: 'Volume Médio do Estoque', valor: ({ volumeMedioEstoque }) => volumeMedioEstoque, tipo: tipoDaQuantidade },
  { titulo: 'Giro do Estoque', valor: ({ giroEstoque }) => giroEstoque },
];

/** How often the average stock of each stock item was sold in a period. */
@Component({
  selector: 'page-giro-estoque',
  imports: [CabecalhoTela, EscolhaPeriodo, IonContent, TabelaNaTela],
  template: `
    <cabecalho-tela titulo="Relatório do Giro de Estoque" />
    <ion-content>
      <escolha-periodo comDatas inicial="mesAtual" [opcoes]="periodos" (periodoChange)="buscarRelatorio($event)" />
      @if (tabela(); as tabela) {
        @if (tabela.linhas.length) {
          <section><tabela-na-tela nome="Giro do estoque" [principal]="1" [tabela]="tabela" /></section>
        } @else {
          <p class="aviso">Nenhum resultado encontrado</p>
        }
      }
    </ion-content>
  `,
  styleUrl: '../relatorio.scss',
})
export class GiroEstoquePage {
  private readonly estoqueService = inject(EstoqueService);
  /**
   * Fetches nothing yet: the function needs a start and an end, which come with the first period.
   */
  private readonly relatorio = lerRelatorio((inicio, termino) =>
    this.estoqueService.relatorioGiroEstoque(inicio, termino),
  );

  protected readonly periodos = PERIODOS_DO_ESTOQUE;
  /**
   * Undefined while there is no data, so neither table nor notice shows. An empty array is truthy
   * and still becomes a table, with no rows, which is what brings up the notice.
   */
  protected readonly tabela = computed(() => {
    const linhas = this.relatorio.dados();
    return linhas && tabela(linhas, COLUNAS);
  });

  /**
   * Without a period nothing is asked, and the last report stays.
   */
  protected buscarRelatorio(periodo: Periodo | undefined): void {
    if (periodo) void this.relatorio.ler(periodo);
  }
}
