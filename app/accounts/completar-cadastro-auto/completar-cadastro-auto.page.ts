import { Component, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { CabecalhoTela } from '../../shell/cabecalho-tela';

/** Asks a customer who came by a WhatsApp link for his full name before he orders. */
@Component({
  selector: 'page-completar-cadastro-auto',
  imports: [CabecalhoTela, IonContent],
  templateUrl: './completar-cadastro-auto.page.html',
})
export class CompletarCadastroAutoPage {
  readonly id = input<string>();
  readonly isEdicao = input<boolean>();
}
