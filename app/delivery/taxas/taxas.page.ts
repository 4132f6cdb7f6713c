import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { CabecalhoTela } from '../../shell/cabecalho-tela';

@Component({
  selector: 'page-taxas',
  imports: [CabecalhoTela, IonContent],
  template: '<cabecalho-tela titulo="Taxas de Entrega" saida="menu" /><ion-content />',
})
export class TaxasPage {}
