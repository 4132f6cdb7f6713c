import assert from 'node:assert/strict';
import { it } from 'node:test';
import { maskitoTransform } from '@maskito/core';
import { dinheiro } from './mascaras';

it('writes an amount as it is typed, from the cents up', () => {
  const casos = { '8': '0,08', '0,080': '0,80', '0,800': '8,00', '8,00': '8,00', '1234,56': '1234,56', '0': '0,00' };
  for (const [digitado, texto] of Object.entries(casos)) assert.equal(maskitoTransform(digitado, dinheiro), texto);
  assert.equal(maskitoTransform('0,0', dinheiro), '');
});
