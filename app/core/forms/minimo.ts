import { Validators, type AbstractControl, type ValidatorFn } from '@angular/forms';
import { numero } from '../dinheiro';

/** `Validators.min` for an amount that the form holds as text. Angular would read it as far as its comma. */
export function minimo(valor: number): ValidatorFn {
  const regra = Validators.min(valor);
  return ({ value }: AbstractControl<string | null>) =>
    value ? regra({ value: numero(value) } as AbstractControl) : null;
}
