import { Component, input } from '@angular/core';

const desenhos = {
  buscar: 'M378 221a157 157 0 1 1-314 0 157 157 0 0 1 314 0ZM338 338l110 110',
  fechar: 'M368 368 144 144M368 144 144 368',
  lista: 'M160 144h288M160 256h288M160 368h288M80 144h0M80 256h0M80 368h0',
  menu: 'M80 160h352M80 256h352M80 352h352',
  voltar: 'M244 400 100 256l144-144M120 256h292',
};

/**
 * The few icons of the first screen. All others are `ion-icon`s, whose drawings lie in one file: with one of them, a
 * first visit would have to wait for the icons of the whole app.
 */
@Component({
  selector: 'icone-leve',
  template: '<svg aria-hidden="true" viewBox="0 0 512 512"><path [attr.d]="desenhos[nome()]" /></svg>',
  styles: `
    :host {
      display: inline-block;
      width: 1em;
      height: 1em;
    }

    svg {
      display: block;
      fill: none;
      stroke: currentcolor;
      stroke-width: 34px;
      stroke-linecap: round;
      stroke-linejoin: round;
    }
  `,
})
export class Icone {
  readonly nome = input.required<keyof typeof desenhos>();
  protected readonly desenhos = desenhos;
}
