/*
 * Shows delivery and pickup as radio buttons and hands the click to EntregaDoPedido. Which one is
 * checked comes from PedidoEmMontagem, so the buttons follow the order and hold no choice
 * themselves. Which of them appear depends on what the place offers and on the agenda.
 */
import { Component, computed, inject } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { bagHandleOutline, bicycleOutline } from 'ionicons/icons';
import { AgendaDoPedido } from '../agenda-do-pedido';
import { ConferenciaDoPedido } from '../conferencia-do-pedido';
import { EntregaDoPedido } from '../entrega-do-pedido';
import { PedidoEmMontagem } from '../pedido-em-montagem';

// Icons used by name must be registered first; `bagHandleOutline` is then found as
// "bag-handle-outline".
addIcons({ bagHandleOutline, bicycleOutline });

/** Delivery or pickup. */
@Component({
  selector: 'etapa-tipo',
  imports: [IonIcon],
  template: `
    <div role="radiogroup" aria-label="Como deseja fazer o Pedido?">
      @if (exibeEntregar()) {
        <label>
          <input type="radio" name="tipo" [checked]="montagem.isEntregar()" (click)="entrega.entregar()" />
          <ion-icon aria-hidden="true" name="bicycle-outline" />
          Para entregar
        </label>
      }
      @if (exibeRetirar()) {
        <label>
          <input type="radio" name="tipo" [checked]="montagem.isRetirar()" (click)="entrega.retirar()" />
          <ion-icon aria-hidden="true" name="bag-handle-outline" />
          Para retirar
        </label>
      }
    </div>
    @if (conferencia.erro('tipo')) {
      <p class="erro">Escolha uma opção</p>
    }
  `,
  styleUrl: './etapa-tipo.scss',
})
export class EtapaTipo {
  protected readonly montagem = inject(PedidoEmMontagem);
  protected readonly entrega = inject(EntregaDoPedido);
  protected readonly conferencia = inject(ConferenciaDoPedido);
  private readonly agenda = inject(AgendaDoPedido);

  protected readonly exibeRetirar = computed(() => this.montagem.podeRetirar() || this.agenda.agendar());
  /**
   * Delivery also appears when pickup does not, so there is at least one button: with
   * `podeEntregar()` and `exibeRetirar()` both false, the customer sees delivery alone.
   */
  protected readonly exibeEntregar = computed(() => this.entrega.podeEntregar() || !this.exibeRetirar());
}
