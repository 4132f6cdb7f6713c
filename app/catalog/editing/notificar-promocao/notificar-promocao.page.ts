/*
 * Shows a question with two buttons and hands the answer back to whoever opened it. It sends no
 * notification itself; the caller acts on the result.
 */
import { Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { NavegacaoService } from '../../../core/screens/navegacao.service';

/** Asks whether customers are to hear of a promotion. Hands back `{ notificar }`. */
@Component({
  selector: 'page-notificar-promocao',
  imports: [IonButton],
  template: `
    <h2>Notificar clientes</h2>
    <p>Deseja enviar ou agendar uma notificação sobre a promoção deste {{ tipoPromocao() }} agora?</p>
    <div class="botoes">
      <ion-button fill="clear" (click)="fechar()">Não</ion-button>
      <ion-button (click)="fechar(true)">Sim</ion-button>
    </div>
  `,
  styles: `
    :host {
      padding: 20px;
    }

    h2 {
      margin: 0 0 8px;
      font-size: 1.125rem;
      font-weight: 700;
    }

    p {
      margin: 0 0 16px;
      line-height: 1.45;
    }

    .botoes {
      display: flex;
      gap: 8px;
      justify-content: end;
    }
  `,
})
export class NotificarPromocaoPage {
  /** What is on promotion: "produto". */
  readonly tipoPromocao = input('');

  private readonly sair = inject(NavegacaoService).saidaDaTela();

  /**
   * The "Não" button passes no argument, so the default makes its answer an explicit false. The
   * caller receives an object with a boolean from either button.
   */
  protected fechar(notificar = false): Promise<void> {
    return this.sair({ notificar });
  }
}
