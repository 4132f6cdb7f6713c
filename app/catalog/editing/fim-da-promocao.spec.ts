/*
 * Runs both validators of a promotion's end date against a fixed clock.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import type { AbstractControl } from '@angular/forms';
import { depoisDeHoje, hojeOuDepois } from './fim-da-promocao';

it('lets a dish be on promotion for today alone, and an option item until tomorrow at least', (t) => {
  // At 22:00 three hours behind UTC, it is already 11 March in UTC. A validator that took the UTC
  // date would fail the rows for the 10th.
  t.mock.timers.enable({ apis: ['Date'], now: new Date('2030-03-10T22:00:00-03:00') });
  const casos: [fim: string, digitado: boolean, prato: boolean, item: boolean][] = [
    ['2030-03-09', true, false, false],
    ['2030-03-10', true, true, false],
    ['2030-03-11', true, true, true],
    ['2030-03-09', false, true, true],
    ['', true, true, true],
  ];
  for (const [value, dirty, prato, item] of casos) {
    const campo = { value, dirty } as AbstractControl;
    // A validator answers null for a valid date, so the negation reads as "accepted".
    assert.deepEqual([!hojeOuDepois(campo), !depoisDeHoje(campo)], [prato, item], value);
  }
});
