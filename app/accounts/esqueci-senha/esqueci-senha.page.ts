import { Component, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { CabecalhoTela } from '../../shell/cabecalho-tela';

/** Has a link sent with which a forgotten password is replaced. */
@Component({
  selector: 'page-esqueci-senha',
  imports: [CabecalhoTela, IonContent],
  templateUrl: './esqueci-senha.page.html',
})
export class EsqueciSenhaPage {
  readonly email = input<string>();
}
