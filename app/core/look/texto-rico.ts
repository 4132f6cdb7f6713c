import { Component, effect, ElementRef, inject, input, signal } from '@angular/core';

/** HTML that a business wrote about itself. Its styles reach no further than this element. */
@Component({
  selector: 'texto-rico',
  template: '',
  styles: `
    :host {
      display: block;
      contain: content;
    }
  `,
})
export class TextoRico {
  readonly html = input.required<string>();

  constructor() {
    const elemento = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const raiz = elemento.attachShadow({ mode: 'open' });
    const limpar = signal<((html: string) => DocumentFragment | null) | undefined>(undefined);
    void import('./html-com-estilos').then(({ htmlComEstilos }) => limpar.set(htmlComEstilos));
    effect(() => raiz.replaceChildren(limpar()?.(this.html()) ?? ''));
  }
}
