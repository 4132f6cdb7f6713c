import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { CabecalhoTela } from '../../shell/cabecalho-tela';

/** The staff's dashboard: the orders of the shift, as they come in. */
@Component({
  selector: 'page-pedidos',
  imports: [CabecalhoTela, IonContent],
  template: `<cabecalho-tela titulo="Pedidos" saida="menu" /><ion-content />`,
})
export class PedidosPage {}
