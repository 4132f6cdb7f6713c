/*
 * Checks that only the digits of a typed number reach the dialling address, whatever signs stand
 * between them.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { enderecoDoTelefone } from './contatos';

it('dials a number, and no code by which the calls of the business go to somebody else', () => {
  assert.equal(enderecoDoTelefone('(41) 99999-8888'), 'tel:41999998888');
  assert.equal(enderecoDoTelefone('**21*41999998888#'), 'tel:2141999998888');
});
