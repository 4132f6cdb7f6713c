import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { CabecalhoTela } from '../../shell/cabecalho-tela';

@Component({
  selector: 'page-enderecos-retirar',
  imports: [CabecalhoTela, IonContent],
  template: '<cabecalho-tela titulo="Endereços para Retirar" saida="voltar" /><ion-content />',
})
export class EnderecosRetirarPage {}
