import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { CabecalhoTela } from '../../shell/cabecalho-tela';

/** Changes the data and the sign-in of whoever is signed in. */
@Component({
  selector: 'page-edit-dados',
  imports: [CabecalhoTela, IonContent],
  templateUrl: './edit-dados.page.html',
})
export class EditDadosPage {}
