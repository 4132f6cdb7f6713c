import { Component, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { Timestamp } from 'firebase/firestore';
import { CabecalhoTela } from '../../shell/cabecalho-tela';
import type { AgendamentoComPedido } from '../agendamento';

/** One booked slot: whose it is, and when. */
@Component({
  selector: 'modal-pedidos',
  imports: [CabecalhoTela, IonContent],
  template: `<cabecalho-tela titulo="Agendamento" saida="fechar" /><ion-content />`,
})
export class ModalPedidosPage {
  readonly agendamento = input.required<AgendamentoComPedido>();
  /** How the opener writes a time. */
  readonly formatar = input.required<(horario: Timestamp) => string>();
}
