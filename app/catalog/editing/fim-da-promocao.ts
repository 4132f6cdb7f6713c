import type { ValidatorFn } from '@angular/forms';
import { diaEm } from '../../core/time/fuso';

/** A dish may be on promotion for today alone. */
export const hojeOuDepois = recusarSe((fim, hoje) => fim < hoje);

/** The last day of an option item's promotion. */
export const depoisDeHoje = recusarSe((fim, hoje) => fim <= hoje);

/** Only a day that is entered now: a promotion that was entered earlier may be over. */
function recusarSe(acabou: (fim: string, hoje: string) => boolean): ValidatorFn {
  return ({ value, dirty }) => (dirty && value && acabou(value, diaEm(new Date())) ? { passado: true } : null);
}
