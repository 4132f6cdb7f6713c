/*
 * Holds two optional inputs for its template and no logic of its own; either stays undefined when
 * the opener leaves it out.
 */
import { Component, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { CabecalhoTela } from '../../shell/cabecalho-tela';

/** Sign-in and sign-up by e-mail and password. */
@Component({
  selector: 'page-email',
  imports: [CabecalhoTela, IonContent],
  templateUrl: './email.page.html',
})
export class EmailPage {
  readonly fecharPedido = input<boolean>();
  readonly criarConta = input<boolean>();
}
