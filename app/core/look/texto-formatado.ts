import { Directive, effect, ElementRef, inject, input, SecurityContext } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';

/** Fills an element with a text that its author may have formatted. Most are plain, and only the others need cleaning. */
@Directive({ selector: '[textoFormatado]', host: { class: 'formatado' } })
export class TextoFormatado {
  readonly textoFormatado = input<string | null>();

  constructor() {
    const elemento = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const limpeza = inject(DomSanitizer);
    effect(() => {
      const texto = this.textoFormatado() ?? '';
      // With a class of the app's own, a link would lie over the whole screen.
      const limpo = () => limpeza.sanitize(SecurityContext.HTML, texto)?.replace(/ (class|id)="[^"]*"/g, '') ?? '';
      if (/[<&]/.test(texto)) elemento.innerHTML = limpo();
      else elemento.textContent = texto;
    });
  }
}
