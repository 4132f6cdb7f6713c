import { Component, effect, ElementRef, inject, input } from '@angular/core';
import { htmlComEstilos } from './html-com-estilos';

/** HTML that a business wrote about itself. Its styles reach no further than this element. */
@Component({
  selector: 'texto-rico',
  template: '',
  styles: `
    :host {
      display: block;
      contain: content;
      overflow-wrap: anywhere;
    }
  `,
})
export class TextoRico {
  readonly html = input.required<string>();

  constructor() {
    const elemento = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const raiz = elemento.attachShadow({ mode: 'open' });
    effect(() => raiz.replaceChildren(htmlComEstilos(this.html())));
  }
}
