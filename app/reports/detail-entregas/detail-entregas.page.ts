/*
 * Shows a row for each deliverer with the count and fees of a period and, once a row is tapped,
 * that deliverer's orders in its place. Two readings feed it: `entregas` for the rows and
 * `pedidos` for the opened one, with `aberta` deciding which of them is on the screen. A new
 * period closes the opened row before the rows are read again, while going back just closes it and
 * keeps the rows.
 */
import { Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { Leitura } from '../../core/data/leitura';
import { dinheiro } from '../../core/dinheiro';
import { EscolhaPeriodo } from '../../core/forms/escolha-periodo';
import { MaisLinhas } from '../../core/lists/mais-linhas';
import { Paginas } from '../../core/lists/paginas';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { TODOS_OS_PERIODOS, type Periodo } from '../../core/time/periodos';
import { LinhaDaVenda } from '../linha-da-venda';
import { RelatorioFinanceiroService } from '../relatorio-financeiro.service';
import type { Entregas } from '../entregas';

/**
 * Told by both readings, the one of the rows and the one of the orders.
 */
const FALHA = 'Não foi possível carregar o relatório. Tente novamente.';

/** What each deliverer took out in a period, and for which fees. */
@Component({
  selector: 'page-detail-entregas',
  imports: [
    CabecalhoTela,
    EscolhaPeriodo,
    IonButton,
    IonContent,
    IonItem,
    IonLabel,
    IonList,
    IonSpinner,
    LinhaDaVenda,
    MaisLinhas,
  ],
  template: `
    <cabecalho-tela titulo="Relatório - Entregas" />
    <ion-content>
      <div class="filtros">
        <escolha-periodo
          inicial="mesAtual"
          rotulo="Escolha o Período"
          [opcoes]="periodos"
          (periodoChange)="buscarPorData($event)"
        />
      </div>
      @if (entregas.carregando() || pedidos.carregando()) {
        <ion-spinner aria-label="Carregando" />
      } @else if (aberta(); as aberta) {
        <div class="filtros">
          <ion-button fill="clear" (click)="exibirPedidos(undefined)">Voltar</ion-button>
          <h2>
            {{ aberta.entregador ? 'Pedidos do entregador ' + aberta.entregador.nome : 'Pedidos sem entregador' }}
          </h2>
        </div>
        <ion-list class="cartao">
          @for (pedido of paginas.visiveis(); track pedido.id) {
            <linha-da-venda comEntrega [pedido]="pedido" />
          }
        </ion-list>
        <mais-linhas [paginas]="paginas" />
        @if (pedidos.dados(); as lidos) {
          @if (lidos.length < aberta.quantidade) {
            <p class="aviso">São os {{ lidos.length }} pedidos mais recentes, de {{ aberta.quantidade }}.</p>
          }
        }
      } @else if (entregas.dados()?.length) {
        <ion-list class="cartao">
          @for (linha of entregas.dados(); track linha.entregador?.id) {
            <ion-item detail="false" [button]="linha.quantidade > 0" (click)="exibirPedidos(linha)">
              <ion-label>
                <h2>{{ linha.entregador?.nome ?? 'Sem entregador' }}</h2>
                @if (linha.quantidade) {
                  <p>
                    Quantidade <b>{{ linha.quantidade }}</b>
                  </p>
                  <p>
                    Quantidade grátis <b>{{ linha.gratis }}</b>
                  </p>
                  <p>
                    Valor total das entregas <b>{{ dinheiro(linha.total) }}</b>
                  </p>
                } @else {
                  <p>Não teve nenhuma entrega!</p>
                }
              </ion-label>
            </ion-item>
          }
        </ion-list>
      } @else if (entregas.dados()) {
        <h2 class="aviso">Não teve nenhuma venda!</h2>
      }
    </ion-content>
  `,
  styleUrl: '../relatorio.scss',
})
export class DetailEntregasPage {
  private readonly relatorioFinanceiroService = inject(RelatorioFinanceiroService);

  protected readonly periodos = TODOS_OS_PERIODOS;
  /**
   * Kept for the second reading: the orders of a row must be asked for with the same dates as the
   * row itself.
   */
  private readonly periodo = signal<Periodo | undefined>(undefined);
  protected readonly entregas = new Leitura(
    (periodo: Periodo) => this.relatorioFinanceiroService.entregas(periodo),
    FALHA,
  );
  /** Whose orders are shown. */
  protected readonly aberta = signal<Entregas | undefined>(undefined);
  /**
   * Rows exist only after `buscarPorData` has set the period, so it is there when one is opened.
   * For the row of orders without a deliverer, the id passed on is undefined.
   */
  protected readonly pedidos = new Leitura(
    ({ entregador }: Entregas) => this.relatorioFinanceiroService.pedidosEntregues(this.periodo()!, entregador?.id),
    FALHA,
  );
  /**
   * Follows the orders that were read, so the list shows them page by page without asking the back
   * end again.
   */
  protected readonly paginas = new Paginas(this.pedidos.dados);

  /**
   * A template reaches members of its class and not imports, hence this field.
   */
  protected readonly dinheiro = dinheiro;

  protected buscarPorData(periodo: Periodo | undefined): void {
    // Until new dates are there, the last ones hold.
    if (!periodo) return;
    // The opened row and its orders belong to the former dates, and its count would be compared
    // with orders of others.
    this.exibirPedidos(undefined);
    // Has to be set before a row of the new period can be opened, since `pedidos` reads it at that
    // moment.
    this.periodo.set(periodo);
    // Nobody is paid for the deliveries of other days.
    this.entregas.esquecer();
    void this.entregas.ler(periodo);
  }

  /**
   * Opens a row, or goes back to all rows when given undefined.
   */
  protected exibirPedidos(linha: Entregas | undefined): void {
    // A row without deliveries is not drawn as a button, but its click still arrives here; there
    // is nothing to list for it.
    if (linha && !linha.quantidade) return;
    // Else the orders of the deliverer opened before could stand under the name of this one.
    this.pedidos.esquecer();
    // Whoever had scrolled far in one list starts the next at its first page.
    this.paginas.pagina.set(1);
    this.aberta.set(linha);
    // On the way back nothing is read: the rows are still in `entregas`.
    if (linha) void this.pedidos.ler(linha);
  }
}
