/*
 * Checks how changes on the screen are merged with the stored tables, and which table numbers are
 * missing.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import type { Mesa } from '../mesa';
import { alteradas, comAjustes, numerosQueFaltam } from './lista-de-mesas';

const mesa = (numero: number, id = `m${numero}`): Mesa => ({ id, numero, on: true });

it('keeps what was changed on the screen while others change the tables', () => {
  // Somebody else has stored a table 3 meanwhile, so the new one gives way to it, while 4 is still
  // new.
  const ajustes = { novas: [mesa(3), mesa(4)], ligadas: { m1: false, m4: false } };
  const guardadas = [mesa(1), mesa(2), mesa(3, 'de outro')];
  const lista = comAjustes(guardadas, ajustes);
  assert.deepEqual(
    lista.map(({ id, on }) => [id, on]),
    [
      ['m1', false],
      ['m2', true],
      ['de outro', true],
      ['m4', false],
    ],
  );
  // m1 differs in `on`; m4 is not stored at all, which counts as different too.
  assert.deepEqual(
    alteradas(lista, guardadas).map(({ id }) => id),
    ['m1', 'm4'],
  );
});

it('fills the gaps between the numbers', () => {
  assert.deepEqual(numerosQueFaltam([mesa(1), mesa(3)], 4), [2, 4]);
  assert.deepEqual(numerosQueFaltam([mesa(1), mesa(3)], 1), []);
});
