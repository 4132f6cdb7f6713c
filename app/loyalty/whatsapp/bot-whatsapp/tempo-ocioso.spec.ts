/*
 * Checks both functions against one table of times; a malformed "13:0" reads as nothing and yet is
 * not called too short, just like "00:00".
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { curtoDemais, porExtenso } from './tempo-ocioso';

it('reads a time out and refuses less than ten minutes', () => {
  const casos: [string, string, boolean][] = [
    ['02:01', '2 horas e 1 minuto', true],
    ['01:00', '1 hora', true],
    ['00:45', '45 minutos', true],
    ['00:00', '', true],
    ['00:09', '9 minutos', false],
    ['13:0', '', true],
  ];
  for (const [tempo, texto, basta] of casos) {
    assert.deepEqual([porExtenso(tempo), !curtoDemais(tempo)], [texto, basta], tempo);
  }
});
