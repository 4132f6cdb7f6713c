/*
 * Shows the customer's choice about messages as a toggle and saves each change. The state comes
 * from the user stream, and a change goes through AcaoService, which is given the function that
 * writes the new value.
 */
import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { ToggleCustomEvent } from '@ionic/angular';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { AcaoService } from '../core/messages/acao.service';
import { AuthService } from './auth.service';
import { UsuarioService } from './usuario.service';

/** Lets the signed-in customer say whether the business may write to him. */
@Component({
  selector: 'recebe-mensagens',
  imports: [IonToggle],
  template: `
    <ion-toggle
      justify="space-between"
      [checked]="usuario()?.recebeMensagens !== false"
      (ionChange)="definirRecebimento($event)"
    >
      Quero receber mensagens e promoções
    </ion-toggle>
  `,
  styles: `
    :host,
    ion-toggle {
      display: block;
    }
  `,
})
export class RecebeMensagens {
  private readonly authService = inject(AuthService);
  private readonly usuarioService = inject(UsuarioService);
  private readonly acaoService = inject(AcaoService);

  /**
   * Undefined until the stream first emits. The template compares with `!== false`, so a missing
   * user or a choice never made shows as on.
   */
  protected readonly usuario = toSignal(this.authService.usuario$);

  protected async definirRecebimento(evento: ToggleCustomEvent): Promise<void> {
    // Read before the change is handed over, so the write keeps to the account that was signed in
    // when the toggle moved.
    const uid = this.authService.uid!;
    await this.acaoService.alternar(evento, (recebe) => this.usuarioService.atualizarRecebeMensagens(uid, recebe));
  }
}
