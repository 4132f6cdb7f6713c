import type { ValidatorFn } from '@angular/forms';

/** A rule for what is typed. What was stored before it, or by another program, does not keep anybody from saving the rest. */
export function seEditado(regra: ValidatorFn): ValidatorFn {
  return (controle) => (controle.dirty ? regra(controle) : null);
}
