import { Component, input } from '@angular/core';
import { CabecalhoTela } from '../../shell/cabecalho-tela';

/** A customer registers a card for payments in the app. It closes with the stored `Cartao`, or without a result. */
@Component({
  selector: 'page-edit-cartao',
  imports: [CabecalhoTela],
  template: `<cabecalho-tela titulo="Novo Cartão" />`,
})
export class EditCartaoPage {
  /** A saved card that the acquirer has lost, to be typed in again. */
  readonly cartaoId = input<string | null>();
  readonly cvv = input<string | null>();
}
