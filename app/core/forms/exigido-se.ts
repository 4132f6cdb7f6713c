import { Validators, type ValidatorFn } from '@angular/forms';

/** `Validators.required` while the condition holds. Whoever changes the condition has the field checked again. */
export function exigidoSe(condicao: () => boolean): ValidatorFn {
  return (controle) => (condicao() ? Validators.required(controle) : null);
}
