import type { AbstractControl, ValidationErrors } from '@angular/forms';
import { diaEm } from '../../core/time/fuso';

/** A promotion that is entered now ends later. One that was entered earlier may end today. */
export function depoisDeHoje({ value, dirty }: AbstractControl<string | null>): ValidationErrors | null {
  return dirty && value && value <= diaEm(new Date()) ? { passado: true } : null;
}
