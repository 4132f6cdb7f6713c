import { Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { personOutline, phonePortraitOutline } from 'ionicons/icons';
import { AntesDoCheckout } from '../antes-do-checkout';
import { AuthService } from '../../auth.service';

addIcons({ personOutline, phonePortraitOutline });

/** Asks a customer whom a late WhatsApp link has signed in whether the account is his. */
@Component({
  selector: 'page-confirmar-usuario',
  imports: [IonButton, IonIcon],
  providers: [AntesDoCheckout],
  templateUrl: './confirmar-usuario.page.html',
  styleUrl: './confirmar-usuario.page.scss',
})
export class ConfirmarUsuarioPage {
  private readonly antesDoCheckout = inject(AntesDoCheckout);

  /** The order that the cart is about to close. */
  readonly id = input<string>();
  readonly isEdicao = input<boolean>();

  protected readonly usuario = toSignal(inject(AuthService).usuario$);

  protected confirmar(): Promise<void> {
    return this.antesDoCheckout.seguir({ id: this.id(), isEdicao: this.isEdicao() });
  }

  protected sair(): Promise<void> {
    return this.antesDoCheckout.trocar({ id: this.id(), isEdicao: this.isEdicao() });
  }
}
