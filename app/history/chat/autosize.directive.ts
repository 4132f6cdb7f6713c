import { Directive, effect, ElementRef, inject, input, type Signal } from '@angular/core';

/**
 * Makes a text field as high as its text, up to `maxHeight` pixels. `texto` is what stands in it, itself and not its
 * value: when it was filled and emptied within one moment, the field has to be emptied, too.
 */
@Directive({ selector: 'textarea[autosize]' })
export class AutosizeDirective {
  readonly maxHeight = input.required<number>();
  readonly texto = input.required<Signal<string>>();

  constructor() {
    const campo = inject<ElementRef<HTMLTextAreaElement>>(ElementRef).nativeElement;
    effect(() => {
      campo.value = this.texto()();
      campo.style.height = '';
      campo.style.height = `${Math.min(campo.scrollHeight, this.maxHeight())}px`;
    });
  }
}
