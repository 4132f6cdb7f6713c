/*
 * Checks the greeting on both sides of each hour at which it changes.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { saudacao } from './saudacao';

it('wishes a good night until five, and again from six in the evening on', () => {
  // Nine characters are enough to tell the three greetings apart.
  const as = (hora: string) => saudacao(new Date(`2027-01-01T${hora}:00`)).slice(0, 9);
  assert.deepEqual(['04:59', '05:00', '11:59', '12:00', '17:59', '18:00'].map(as), [
    'Boa noite',
    'Bom dia e',
    'Bom dia e',
    'Boa tarde',
    'Boa tarde',
    'Boa noite',
  ]);
});
