import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { EscolhaPeriodo } from '../../core/forms/escolha-periodo';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import type { Periodo } from '../../core/time/periodos';
import { EstoqueService } from '../estoque.service';
import { lerRelatorio, PERIODOS_DO_ESTOQUE } from '../ler-relatorio';
import { textoQuantidade } from '../quantidade-estoque';
import type { RelatorioGiroEstoque } from '../relatorios-do-estoque';
import { TabelaDoRelatorio, type ColunaDoRelatorio } from '../tabela-do-relatorio';

const COLUNAS: ColunaDoRelatorio<RelatorioGiroEstoque>[] = [
  { titulo: 'Código', texto: ({ codigo }) => codigo },
  { titulo: 'Nome', texto: ({ nome }) => nome },
  { titulo: 'Unidade Medida', texto: ({ unidadeMedida }) => unidadeMedida },
  {
    titulo: 'Quantidade Vendida',
    texto: ({ totalVendas, unidadeMedida }) => textoQuantidade(totalVendas, unidadeMedida),
    numerica: true,
  },
  {
    titulo: 'Volume Médio do Estoque',
    texto: ({ volumeMedioEstoque, unidadeMedida }) => textoQuantidade(volumeMedioEstoque, unidadeMedida),
    numerica: true,
  },
  { titulo: 'Giro do Estoque', texto: ({ giroEstoque }) => giroEstoque, numerica: true },
];

/** How often the average stock of each stock item was sold in a period. */
@Component({
  selector: 'page-giro-estoque',
  imports: [CabecalhoTela, EscolhaPeriodo, IonContent, TabelaDoRelatorio],
  template: `
    <cabecalho-tela titulo="Relatório do Giro de Estoque" />
    <ion-content>
      <escolha-periodo comDatas inicial="mesAtual" [opcoes]="periodos" (periodoChange)="buscarRelatorio($event)" />
      @if (resultado(); as resultado) {
        @if (resultado.length) {
          <tabela-do-relatorio nome="Giro do estoque" [colunas]="colunas" [linhas]="resultado" />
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
  private readonly relatorio = lerRelatorio((inicio, termino) =>
    this.estoqueService.relatorioGiroEstoque(inicio, termino),
  );

  protected readonly periodos = PERIODOS_DO_ESTOQUE;
  protected readonly colunas = COLUNAS;
  protected readonly resultado = this.relatorio.dados;

  protected buscarRelatorio(periodo: Periodo | undefined): void {
    if (periodo) void this.relatorio.ler(periodo);
  }
}
