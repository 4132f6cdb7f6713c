import { Component, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { CabecalhoTela } from '../../shell/cabecalho-tela';

/** Invites a visitor of the website to install the business's own app. */
@Component({
  selector: 'page-pop-up',
  imports: [CabecalhoTela, IonContent],
  template: `
    <cabecalho-tela titulo="Baixe o nosso Aplicativo Próprio!" saida="fechar" />
    <ion-content />
  `,
})
export class PopUpPage {
  readonly tipoPopUp = input<'baixarApp'>('baixarApp');
}
