import { Validators, type AbstractControl, type ValidatorFn } from '@angular/forms';
import { numero } from '../dinheiro';

/** `Validators.min` for a number that is typed with a comma, which Angular would read as far as the comma. */
export function minimo(valor: number): ValidatorFn {
  return comNumero(Validators.min(valor));
}

export function maximo(valor: number): ValidatorFn {
  return comNumero(Validators.max(valor));
}

function comNumero(regra: ValidatorFn): ValidatorFn {
  return ({ value }: AbstractControl<string | number | null>) =>
    value === null || value === '' ? null : regra({ value: numero(value) } as AbstractControl);
}
