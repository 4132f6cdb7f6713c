import { Directive, effect, ElementRef, inject, input } from '@angular/core';

/** Shows a value in a field, `[valor]="…"`, but never over what somebody is typing there. */
@Directive({ selector: 'ion-input[valor]' })
export class ValorDoCampo {
  readonly valor = input<string | number | null>();

  constructor() {
    const campo = inject<ElementRef<HTMLIonInputElement>>(ElementRef).nativeElement;
    effect(() => {
      const valor = this.valor();
      if (!campo.contains(document.activeElement)) campo.value = valor;
    });
  }
}
