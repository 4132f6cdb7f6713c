/*
 * Holds no logic of its own: it takes three optional inputs, each undefined until its opener sets
 * it, and hands them to the template.
 */
import { Component, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { CabecalhoTela } from '../../shell/cabecalho-tela';

/** Sign-in by a code sent to the phone. */
@Component({
  selector: 'page-celular',
  imports: [CabecalhoTela, IonContent],
  templateUrl: './celular.page.html',
})
export class CelularPage {
  readonly fecharPedido = input<boolean>();
  readonly exibirEmail = input<boolean>();
  readonly criarConta = input<boolean>();
}
