import { Component, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { ProdutoPedido } from '../../core/produto-pedido';
import { CabecalhoTela } from '../../shell/cabecalho-tela';

/** How one line of an order was put together. */
@Component({
  selector: 'page-detail-produto',
  imports: [CabecalhoTela, IonContent],
  templateUrl: './detail-produto.page.html',
  styleUrl: './detail-produto.page.scss',
})
export class DetailProdutoPage {
  /** The line, not only its product. */
  readonly produto = input.required<ProdutoPedido>();
}
