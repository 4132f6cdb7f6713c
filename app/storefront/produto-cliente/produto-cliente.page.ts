import { Component, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { Produto } from '../../catalog/produto';
import type { ProdutoPedido } from '../../core/produto-pedido';
import { CabecalhoTela } from '../../shell/cabecalho-tela';

/** A product of the menu, with everything that the customer can choose for it. Open it by `AbrirProdutoService`. */
@Component({
  selector: 'page-produto-cliente',
  imports: [CabecalhoTela, IonContent],
  template: `
    <cabecalho-tela [titulo]="conhecido()?.nome" />
    <ion-content />
  `,
})
export class ProdutoClientePage {
  readonly id = input<string>();
  /** What the opener knows of the product already; it shows at once. */
  readonly conhecido = input<Produto>();
  /** A line to be changed, of the cart or, with `isEdicao`, of the edit cart. */
  readonly obj = input<ProdutoPedido>();
  readonly editar = input<boolean>();
  readonly isEdicao = input<boolean>();
}
