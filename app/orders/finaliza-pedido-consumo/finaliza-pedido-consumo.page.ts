import { Component, input } from '@angular/core';
import { CabecalhoTela } from '../../shell/cabecalho-tela';

/** Closes the order of a table in a few taps. */
@Component({
  selector: 'page-finaliza-pedido-consumo',
  imports: [CabecalhoTela],
  template: `<cabecalho-tela titulo="Finalizar Pedido" saida="fechar" />`,
})
export class FinalizaPedidoConsumoPage {
  readonly id = input<string>();
}
