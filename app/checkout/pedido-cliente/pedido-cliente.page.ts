import { Component, input } from '@angular/core';
import { CabecalhoTela } from '../../shell/cabecalho-tela';

/** The checkout: turns the customer's cart into an order. */
@Component({
  selector: 'page-pedido-cliente',
  imports: [CabecalhoTela],
  template: `<cabecalho-tela titulo="Meu Pedido" />`,
})
export class PedidoClientePage {
  /** The order that is being changed, when the cart was its edit cart. */
  readonly id = input<string>();
  readonly isEdicao = input(false);
  /** Repeats the customer's last order. */
  readonly clone = input<string>();
}
