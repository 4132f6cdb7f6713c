import { Directive, effect, ElementRef, inject, input } from '@angular/core';

/**
 * A field of the checkout: its label stands above it, and below it what is wrong with it, `[erro]="…"`, nothing while
 * all is well. What can be chosen comes up from below.
 */
@Directive({
  selector: 'ion-input, ion-select',
  host: {
    'label-placement': 'stacked',
    fill: 'outline',
    interface: 'action-sheet',
    'cancel-text': 'Fechar',
    // Ionic goes by its own classes, which it now and then writes anew after Angular's.
    '[class.ion-invalid]': 'erro()',
    '[class.ion-touched]': 'erro()',
    '[class.ng-invalid]': 'erro()',
    '[class.ng-touched]': 'erro()',
  },
})
export class CampoDoPedido {
  readonly erro = input<string>();

  constructor() {
    const campo = inject<ElementRef<HTMLIonInputElement | HTMLIonSelectElement>>(ElementRef).nativeElement;
    effect(() => (campo.errorText = this.erro()));
  }
}
