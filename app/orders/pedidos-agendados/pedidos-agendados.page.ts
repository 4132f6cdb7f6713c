import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { CabecalhoTela } from '../../shell/cabecalho-tela';

/** The orders placed for a later shift. */
@Component({
  selector: 'page-pedidos-agendados',
  imports: [CabecalhoTela, IonContent],
  template: `<cabecalho-tela titulo="Agendamentos" saida="voltar" /><ion-content />`,
})
export class PedidosAgendadosPage {}
