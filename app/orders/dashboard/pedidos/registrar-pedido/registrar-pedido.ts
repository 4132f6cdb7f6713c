/*
 * Offers the button for a new order, round or with a label, to members who may register one while
 * the shift or a financial register is open. Pressing it checks the opening once more and then
 * leads to the choice of kind, or straight to a delivery where there is nothing to choose.
 */
import { Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { addOutline } from 'ionicons/icons';
import { temAcessoPedido } from '../../../../accounts/acesso';
import { PermissaoPedido, type Usuario } from '../../../../accounts/usuario';
import { LocalService } from '../../../../core/business-document/local.service';
import { insistir } from '../../../../core/data/insistir';
import { MsgService } from '../../../../core/messages/msg.service';
import { Atalho } from '../../../../core/screens/atalho';
import { NavegacaoService } from '../../../../core/screens/navegacao.service';
import { CaixaFinanceiroService } from '../../../../finance/caixa-financeiro.service';
import { ControleDoTurno } from '../../../../hours/controle-do-turno';
import { TipoPedido } from '../../../record/pedido';

addIcons({ addOutline });

/** A new order from the counter. On a phone it floats above the orders, in reach of the thumb. */
@Component({
  selector: 'registrar-pedido',
  imports: [Atalho, IonButton, IonIcon],
  template: `
    @if (exibe()) {
      @if (redondo()) {
        <button type="button" title="Registrar Pedido" aria-label="Registrar Pedido" (click)="abrir()">
          <ion-icon aria-hidden="true" name="add-outline" />
        </button>
      } @else {
        <ion-button atalho="F2" (click)="abrir()">Registrar Pedido</ion-button>
      }
    }
  `,
  styles: `
    :host {
      display: contents;
    }
    ion-button {
      margin: 0;
    }
    button {
      position: absolute;
      right: 16px;
      bottom: 16px;
      display: grid;
      place-items: center;
      width: 60px;
      height: 60px;
      padding: 0;
      border-radius: 50%;
      font-size: 2rem;
      color: var(--custom-primary-contrast);
      background: var(--custom-primary-surface);
      box-shadow: 0 4px 16px rgb(0 0 0 / 30%);
    }
  `,
})
export class RegistrarPedido {
  private readonly localService = inject(LocalService);
  /**
   * Not provided here but taken from above: within PedidosPage it is the page's own instance, so
   * both go by the same shift.
   */
  private readonly turno = inject(ControleDoTurno);
  private readonly msgService = inject(MsgService);
  private readonly navegacao = inject(NavegacaoService);

  /**
   * Null or undefined is allowed, since the page passes on its member before he has loaded.
   */
  readonly usuario = input.required<Usuario | null | undefined>();
  /**
   * Chooses between the two buttons. Only the one with the label carries the F2 shortcut.
   */
  readonly redondo = input(false);

  /**
   * Undefined until the first answer, so with a closed shift the button appears only once an open
   * register has been found.
   */
  private readonly caixaFinanceiro = toSignal(inject(CaixaFinanceiroService).buscarAberto().pipe(insistir()));
  /**
   * Either one being open is enough, but the permission is needed in both cases: a closed shift
   * with an open register still shows the button to whoever may register orders.
   */
  protected readonly exibe = computed(
    () =>
      Boolean(this.turno.isCaixaAberto() || this.caixaFinanceiro()) &&
      temAcessoPedido(this.usuario(), PermissaoPedido.cadastrar),
  );

  protected async abrir(): Promise<void> {
    // Asks again at the moment of the press, as either may have closed since the button was drawn.
    // The permission is not checked a second time here.
    if (!this.turno.isCaixaAberto() && !this.caixaFinanceiro()) {
      const aviso = 'Não é possível fazer pedido. Verifique o horário de funcionamento ou tente depois!';
      this.msgService.exibirAlert('Está fechado', aviso);
      return;
    }
    // If neither eating in nor taking away is possible, delivery is the only kind left. The choice
    // is then skipped and EditPedidoPage opens with that kind already set.
    const temEscolha = this.localService.podeConsumir() || this.localService.podeRetirar();
    if (temEscolha) await this.navegacao.abrir('TipoPedidoPage');
    else await this.navegacao.abrir('EditPedidoPage', { tipo: TipoPedido.entregar });
  }
}
