import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { CabecalhoTela } from '../../shell/cabecalho-tela';

/** Hands back a `FiltroPedido`, or nothing when it is closed. */
@Component({
  selector: 'page-filtro-pedido',
  imports: [CabecalhoTela, IonContent],
  template: `<cabecalho-tela titulo="Filtrar Pedidos" saida="fechar" /><ion-content />`,
})
export class FiltroPedidoPage {}
