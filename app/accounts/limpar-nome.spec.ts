/*
 * Checks that symbols are dropped before blanks collapse, so the three around the emoji become
 * one.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { limparNome } from './limpar-nome';

it('leaves letters and single blanks', () => {
  assert.equal(limparNome('João  🍕 da_Conceição 2'), 'João daConceição ');
});
