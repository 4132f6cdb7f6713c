/*
 * Checks which balance is told for each kind of programme, and its singular, plural and empty
 * wording.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { textoDoSaldo } from './texto-do-saldo';

it("tells the balance of the programme's own kind", () => {
  const conta = { score: 0.5, scoreProdutos: 12 };
  // 0.5 is above zero but not above 1, so it reads as one point.
  assert.equal(textoDoSaldo('cashback', conta), 'possui 1 ponto');
  assert.equal(textoDoSaldo(undefined, { score: 10 }), 'possui 10 pontos');
  assert.equal(textoDoSaldo('produto', conta), 'possui 12 produtos acumulados');
  assert.equal(textoDoSaldo('produto', { score: 10 }), 'não possui produtos acumulados');
});
