/*
 * Checks `minimo` on both sides of its limit, 0.05, with a new control for each value; empty text
 * and null pass.
 */
import '@angular/compiler';
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { FormControl } from '@angular/forms';
import { minimo } from './minimo';

it('compares an amount with its cents', () => {
  const valido = (valor: string | null) => !new FormControl(valor, minimo(0.05)).hasError('min');
  assert.deepEqual(['0,50', '0,05', '0,04', '0,00', '', null].map(valido), [true, true, false, false, true, true]);
});
