/*
 * Checks that an address is built from its known parts alone, trimmed and without stray
 * separators.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { novoEndereco } from './endereco';
import { enderecoEmLinhas } from './endereco-em-linhas';

it('writes an address with what is known of it', () => {
  const completo = {
    ...novoEndereco(),
    logradouro: 'Rua das Acácias',
    numero: '210',
    complemento: ' ap 4 ',
    bairro: 'Batel ',
    cidade: 'Curitiba',
    uf: 'PR',
    referencia: 'portão azul',
  };
  assert.deepEqual(enderecoEmLinhas(completo), ['Rua das Acácias, 210 - ap 4 - Batel', 'Curitiba/PR', 'portão azul']);
  // Blank, null and empty parts vanish together with their separators, and a line with no parts
  // left is dropped.
  assert.deepEqual(enderecoEmLinhas({ ...completo, complemento: ' ', cidade: null, uf: null, referencia: '' }), [
    'Rua das Acácias, 210 - Batel',
  ]);
});
