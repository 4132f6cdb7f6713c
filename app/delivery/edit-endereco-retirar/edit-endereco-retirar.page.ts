import { Component, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { CabecalhoTela } from '../../shell/cabecalho-tela';

@Component({
  selector: 'page-edit-endereco-retirar',
  imports: [CabecalhoTela, IonContent],
  template: '<cabecalho-tela titulo="Cadastrar Local de Retirar" saida="voltar" /><ion-content />',
})
export class EditEnderecoRetirarPage {
  /** The place to edit; without it a new one is created. */
  readonly id = input<string>();
}
