/*
 * Checks how the ways of entering an address are read from the settings, kept from running out and
 * written back, with and without delivery charged by distance.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { comAlgumaForma, gravarFormas, lerFormas } from './formas-de-endereco';

const nenhuma = { googleMaps: false, cep: false, digitarTodoEndereco: false };

// In the last case nothing is chosen, so typing the address steps in by itself.
it('offers every way until the business chooses, and typing it all only where the distance does not matter', () => {
  assert.deepEqual(lerFormas(undefined, false), ['googleMaps', 'cep', 'digitarTodoEndereco']);
  assert.deepEqual(lerFormas(undefined, true), ['googleMaps', 'cep']);
  assert.deepEqual(lerFormas({ ...nenhuma, cep: true, digitarTodoEndereco: true }, true), ['cep']);
  assert.deepEqual(lerFormas(nenhuma, false), ['digitarTodoEndereco']);
});

it('leaves customers a way to enter their address when all are taken away', () => {
  assert.deepEqual(gravarFormas(comAlgumaForma([], false), false), { ...nenhuma, digitarTodoEndereco: true });
  const peloMapa = { googleMaps: true, cep: false, digitarTodoEndereco: true };
  // Typing is stored as true although only the map was put back, because `gravarFormas` sets it
  // whenever the distance counts.
  assert.deepEqual(gravarFormas(comAlgumaForma([], true), true), peloMapa);
});
