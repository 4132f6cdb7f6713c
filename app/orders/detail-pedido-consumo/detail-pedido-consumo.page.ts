import { Component, input } from '@angular/core';
import { CabecalhoTela } from '../../shell/cabecalho-tela';

/** The order of a table at a glance. */
@Component({
  selector: 'page-detail-pedido-consumo',
  imports: [CabecalhoTela],
  template: `<cabecalho-tela titulo="Pedido" saida="fechar" />`,
})
export class DetailPedidoConsumoPage {
  readonly id = input<string>();
}
