import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { CabecalhoTela } from '../../shell/cabecalho-tela';

/** The signed-in person's own data and addresses. */
@Component({
  selector: 'page-detail-usuario',
  imports: [CabecalhoTela, IonContent],
  templateUrl: './detail-usuario.page.html',
})
export class DetailUsuarioPage {}
