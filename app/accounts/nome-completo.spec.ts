/*
 * Runs accepted and refused names through nomeCompleto, with the name as failure message.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { nomeCompleto } from './nome-completo';

it('wants a first name and one more, counting letters only', () => {
  for (const nome of ['Ana Lu', 'Jo da Silva', ' Júlia  Ávila ', "Ana D'Ávila"]) assert.ok(nomeCompleto(nome), nome);
  // '1234' counts as zero letters, so 'Maria 1234' has no second name.
  for (const nome of ['A Silva', 'Maria J', 'Maria 1234', 'Maria', ' ', null]) {
    assert.ok(!nomeCompleto(nome), String(nome));
  }
});
