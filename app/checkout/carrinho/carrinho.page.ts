import { Component, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { CabecalhoTela } from '../../shell/cabecalho-tela';

/** The customer's cart; with `isEdit` the edit cart, in which the order with this `id` is changed. */
@Component({
  selector: 'page-carrinho',
  imports: [CabecalhoTela, IonContent],
  template: `
    <cabecalho-tela titulo="Meu Carrinho" />
    <ion-content />
  `,
})
export class CarrinhoPage {
  readonly isEdit = input<boolean>();
  readonly id = input<string>();
  /** Opened above the menu as a small panel, with the lines and the total only. */
  readonly floating = input<boolean>();
}
