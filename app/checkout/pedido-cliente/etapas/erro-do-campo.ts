import { Directive, effect, ElementRef, inject, input } from '@angular/core';

/** Says below a field what is wrong with it: `[erro]="…"`, nothing while all is well. */
@Directive({
  selector: 'ion-input[erro], ion-select[erro]',
  host: {
    // Ionic goes by its own classes, which it now and then writes anew after Angular's.
    '[class.ion-invalid]': 'erro()',
    '[class.ion-touched]': 'erro()',
    '[class.ng-invalid]': 'erro()',
    '[class.ng-touched]': 'erro()',
  },
})
export class ErroDoCampo {
  readonly erro = input<string>();

  constructor() {
    const campo = inject<ElementRef<HTMLIonInputElement | HTMLIonSelectElement>>(ElementRef).nativeElement;
    effect(() => (campo.errorText = this.erro()));
  }
}
