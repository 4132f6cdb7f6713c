import { Directive, effect, ElementRef, inject, input } from '@angular/core';

/** Makes a text field as high as its text, up to `maxHeight` pixels. `texto` is what stands in it. */
@Directive({ selector: 'textarea[autosize]' })
export class AutosizeDirective {
  readonly maxHeight = input.required<number>();
  readonly texto = input.required<string>();

  constructor() {
    const campo = inject<ElementRef<HTMLTextAreaElement>>(ElementRef).nativeElement;
    effect(() => {
      campo.value = this.texto();
      campo.style.height = '';
      campo.style.height = `${Math.min(campo.scrollHeight, this.maxHeight())}px`;
    });
  }
}
