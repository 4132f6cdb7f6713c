import { Component, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { CabecalhoTela } from '../../shell/cabecalho-tela';
import type { TagCadastro } from '../usuario';

/** Makes a customer of whoever has signed in for the first time. */
@Component({
  selector: 'page-cadastro',
  imports: [CabecalhoTela, IonContent],
  templateUrl: './cadastro.page.html',
})
export class CadastroPage {
  readonly fecharPedido = input<boolean>();
  readonly tag = input<TagCadastro>();
}
