/*
 * Lists the products of the loyalty programme under two tabs, one for those that earn and one for
 * those that can be won. All active products are queried once; switching the tab only changes the
 * signal by which they are filtered again.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { ProdutoService } from '../../catalog/produto.service';
import { avisarFalha } from '../../core/data/avisar-falha';
import { porNome } from '../../core/por-nome';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { ProdutosClientePage } from '../produtos-cliente/produtos-cliente.page';

/** The products that count towards a reward, and those that can be the reward. */
@Component({
  selector: 'page-produtos-fidelidade',
  imports: [CabecalhoTela, IonContent, IonSegment, IonSegmentButton, ProdutosClientePage],
  template: `
    <cabecalho-tela titulo="Produtos da Fidelidade" />
    <ion-segment
      aria-label="Produtos que participam"
      [value]="tipoProdutos()"
      (ionChange)="tipoProdutos.set($event.detail.value === 'trocar' ? 'trocar' : 'acumular')"
    >
      <ion-segment-button value="acumular">Acumular</ion-segment-button>
      <ion-segment-button value="trocar">Trocar</ion-segment-button>
    </ion-segment>
    <ion-content>
      <div class="cardapio">
        @if (tipoProdutos() === 'acumular') {
          <p>Produtos que você pode comprar e <b>acumula</b> para poder trocar por outros.</p>
        } @else {
          <p>Produtos que você pode <b>ganhar</b> quando completar a quantidade minima de compras</p>
        }
        <page-produtos-cliente [produtos]="produtos()" />
      </div>
    </ion-content>
  `,
})
export class ProdutosFidelidadePage {
  /**
   * The two values double as the property names read from a product's fidelidade, so renaming one
   * here without the other would empty that tab.
   */
  protected readonly tipoProdutos = signal<'acumular' | 'trocar'>('acumular');
  private readonly ativos = toSignal(inject(ProdutoService).buscarAtivos().pipe(avisarFalha()));
  /**
   * Stays undefined until the products arrive, which differs from an empty list. A product without
   * fidelidade is left out of both tabs, and one with both marks appears in each.
   */
  protected readonly produtos = computed(() =>
    this.ativos()
      ?.filter(({ fidelidade }) => fidelidade?.[this.tipoProdutos()])
      .toSorted(porNome),
  );
}
