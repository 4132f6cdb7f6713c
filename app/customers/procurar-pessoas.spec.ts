/*
 * Pins how literally people are searched: upper and lower case are alike, but accents and
 * punctuation count.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { procurarPessoas } from './procurar-pessoas';

const pessoas = [
  { nome: 'José Prado', email: 'ze@prado.com', celular: '(41) 99999-8888' },
  { nome: null, email: null, celular: '(41) 3333-4444' },
];

it('finds a person by name, e-mail or phone, as they are written', () => {
  // 'jose' misses "José" for its accent, and '999998' misses "99999-8888" for the hyphen that
  // '99999-8' contains.
  const achados: [digitado: string, quantos: number][] = [
    ['JOSÉ', 1],
    ['ZE@', 1],
    ['jose', 0],
    ['(41)', 2],
    ['99999-8', 1],
    ['999998', 0],
  ];
  for (const [digitado, quantos] of achados) assert.equal(procurarPessoas(pessoas, digitado).length, quantos, digitado);
});
