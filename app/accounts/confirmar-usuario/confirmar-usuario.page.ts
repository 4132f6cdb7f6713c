import { Component, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { CabecalhoTela } from '../../shell/cabecalho-tela';

/** Asks a customer whom a late WhatsApp link has signed in whether the account is his. */
@Component({
  selector: 'page-confirmar-usuario',
  imports: [CabecalhoTela, IonContent],
  templateUrl: './confirmar-usuario.page.html',
})
export class ConfirmarUsuarioPage {
  readonly id = input<string>();
  readonly isEdicao = input<boolean>();
}
