/*
 * Checks that a missing choice of order kinds means all of them, while a stored choice without any
 * granted kind means none.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { acessoAosModos, modosEscolhidos, permissoesDoPapel } from './permissoes';

it('lets a member handle every kind of order until somebody chooses, and none when none is chosen', () => {
  assert.deepEqual(modosEscolhidos(permissoesDoPapel('Garçom').tiposPedidos), ['Delivery', 'Consumo']);
  assert.deepEqual(modosEscolhidos(acessoAosModos(['Consumo'])), ['Consumo']);
  assert.deepEqual(acessoAosModos([]), [
    { tipo: 'Delivery', acesso: false },
    { tipo: 'Consumo', acesso: false },
  ]);
});
