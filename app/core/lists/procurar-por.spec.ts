/*
 * Runs procurarPor over two people, one typed text at a time, and compares who is found.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { procurarPor } from './procurar-por';

it('finds people without their accents, and masked numbers by their digits', () => {
  const jose = { nome: 'José Prado', celular: '(41) 99999-8888', mesa: 12 };
  const bia = { nome: 'Bia 41', celular: null, mesa: 7 };
  const procurar = procurarPor<typeof jose | typeof bia>(({ nome, celular, mesa }) => [nome, celular, mesa]);
  // "41" finds José through his phone number and Bia through her name. "?" holds no digits, and an
  // empty digit string must not match every number.
  const casos = {
    ' jose ': [jose],
    JOSÉ: [jose],
    '41999': [jose],
    '(41) 99999-8': [jose],
    '+55 41 99999-8888': [jose],
    41: [jose, bia],
    7: [bia],
    '?': [],
  };
  for (const [digitado, achados] of Object.entries(casos)) {
    assert.deepEqual(procurar([jose, bia], digitado), achados, digitado);
  }
});
