import { Component, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { CabecalhoTela } from '../../shell/cabecalho-tela';

@Component({
  selector: 'page-edit-taxas-entrega',
  imports: [CabecalhoTela, IonContent],
  template: '<cabecalho-tela titulo="Cadastrar Taxa" saida="voltar" /><ion-content />',
})
export class EditTaxasEntregaPage {
  /** The row to edit; without it a new one is created. */
  readonly id = input<string>();
}
