import { FormControl, Validators } from '@angular/forms';
import { HORA } from '../core/forms/padroes';

/** The field for a time of day, which has to be given. */
export function criarHora(): FormControl<string> {
  return new FormControl('', { nonNullable: true, validators: [Validators.required, Validators.pattern(HORA)] });
}
