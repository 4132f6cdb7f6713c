import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { CabecalhoTela } from '../../shell/cabecalho-tela';

/** Asks for the administrator password. */
@Component({
  selector: 'page-senha-adm',
  imports: [CabecalhoTela, IonContent],
  templateUrl: './senha-adm.page.html',
})
export class SenhaAdmPage {}
