/*
 * Checks how a new or edited address is merged into a stored list, with each list written as its
 * street names and a star on the default one.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { novoEndereco, type Endereco } from '../core/business-document/endereco';
import { guardarEndereco } from './guardar-endereco';

it('keeps the addresses of a customer, also those saved elsewhere meanwhile', () => {
  const [a, b, c] = ['A', 'B', 'C'].map((rua) => endereco(rua, rua === 'A')) as [Endereco, Endereco, Endereco];
  const ruas = (lista: Endereco[]) => lista.map(({ logradouro, padrao }) => `${logradouro}${padrao ? '*' : ''}`).join();
  const nova = endereco('Nova', false);

  assert.equal(ruas(guardarEndereco([a, b], nova)), 'A*,B,Nova');
  assert.equal(ruas(guardarEndereco([a, b], { ...nova, padrao: true })), 'A,B,Nova*');
  assert.equal(ruas(guardarEndereco([a, b, c], nova, b, 1)), 'A*,Nova,C');
  // Another device has deleted the first address, or the edited one.
  assert.equal(ruas(guardarEndereco([b, c], nova, b, 1)), 'Nova,C');
  // Position 1 now holds C instead of B, and B is found nowhere, so the edit is appended rather
  // than written over C.
  assert.equal(ruas(guardarEndereco([a, c], nova, b, 1)), 'A*,C,Nova');
  // The answer was lost, and the same address is sent again.
  assert.equal(ruas(guardarEndereco(guardarEndereco([a], nova), nova)), 'A*,Nova');
  // The second call has no index and finds no B, but finds Nova at position 1 and replaces it with
  // itself.
  assert.equal(ruas(guardarEndereco(guardarEndereco([a, b], nova, b, 1), nova, b)), 'A*,Nova');
});

function endereco(logradouro: string, padrao: boolean): Endereco {
  return { ...novoEndereco(), logradouro, padrao };
}
