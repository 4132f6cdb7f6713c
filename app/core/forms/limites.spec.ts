/*
 * Puts `minimo` and `maximo` on one control and judges each value by whether the control is valid
 * after it.
 */
import '@angular/compiler';
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { FormControl } from '@angular/forms';
import { maximo, minimo } from './limites';

it('compares what is typed with a comma', () => {
  const campo = new FormControl<string | number | null>(null, [minimo(0.05), maximo(100)]);
  const valido = (valor: string | number | null) => (campo.setValue(valor), campo.valid);
  assert.deepEqual(['0,5', '100,00', 0.05, '', null].map(valido), [true, true, true, true, true]);
  assert.deepEqual(['0,04', '100,01', 0].map(valido), [false, false, false]);
  // The control still holds 0, the last value set, which is a number below 0.05 and not an empty
  // field.
  assert.ok(campo.hasError('min'));
});
