/*
 * Shows the customer and the times of one booking, and opens its order in a further modal. Both
 * times go through the `formatar` function that the opener passes in, so this screen has no format
 * of its own. A booking without an order still shows its times, with 'Não identificado' as the
 * customer and the button disabled.
 */
import { Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import type { Timestamp } from 'firebase/firestore';
import { CabecalhoTela } from '../../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import type { AgendamentoComPedido } from '../../agendamento';

/** One booked slot: whose it is, and when. */
@Component({
  selector: 'modal-pedidos',
  imports: [CabecalhoTela, IonButton, IonContent],
  template: `
    <cabecalho-tela titulo="Agendamento" saida="fechar" />
    <ion-content>
      <div class="formulario">
        <span><b>Cliente:</b> {{ agendamento().pedido?.cliente?.nome || 'Não identificado' }}</span>
        <span><b>Horário de início:</b> {{ formatar()(agendamento().inicio) }}</span>
        <span><b>Horário de término:</b> {{ formatar()(agendamento().termino) }}</span>
        <ion-button expand="block" [disabled]="!agendamento().pedido" (click)="abrirPedido()">
          Detalhes do pedido
        </ion-button>
      </div>
    </ion-content>
  `,
})
export class ModalPedidosPage {
  readonly agendamento = input.required<AgendamentoComPedido>();
  /** How the opener writes a time. */
  readonly formatar = input.required<(horario: Timestamp) => string>();

  private readonly navegacao = inject(NavegacaoService);

  protected async abrirPedido(): Promise<void> {
    const agendamento = this.agendamento();
    // The button is disabled without an order, so a click finds an id. The booking goes along with
    // it.
    await this.navegacao.abrirModal('DetailPedidoPage', { id: agendamento.pedido?.id, agendamento });
  }
}
