import { Component } from '@angular/core';
import { CabecalhoTela } from '../../shell/cabecalho-tela';

/** The cards that the signed-in customer keeps for payments in the app. */
@Component({
  selector: 'page-cartoes',
  imports: [CabecalhoTela],
  template: `<cabecalho-tela titulo="Meus Cartões" />`,
})
export class CartoesPage {}
