import { Component, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { Endereco } from '../../core/endereco';
import { CabecalhoTela } from '../../shell/cabecalho-tela';

@Component({
  selector: 'page-bairros',
  imports: [CabecalhoTela, IonContent],
  template: '<cabecalho-tela titulo="Bairro para Entrega" saida="fechar" /><ion-content />',
})
export class BairrosPage {
  /** For the staff: opens the form of a new row with this name. */
  readonly bairro = input<string>();
  /** The address that the neighbourhood is for. */
  readonly endereco = input<Endereco>();
}
