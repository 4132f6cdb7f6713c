import { Component, input } from '@angular/core';
import { CabecalhoTela } from '../../shell/cabecalho-tela';

/** Takes the payment of an order and closes it. */
@Component({
  selector: 'page-finaliza-pedido',
  imports: [CabecalhoTela],
  template: `<cabecalho-tela titulo="Finalizar" saida="fechar" />`,
})
export class FinalizaPedidoPage {
  readonly id = input<string>();
}
