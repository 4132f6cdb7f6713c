/*
 * Checks how failures around the sign-in code are turned into causes and into the time named to
 * the customer.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { ErroHttp } from '../../../core/data/http';
import { causaDaFalha, quandoTentar } from './falha-do-codigo';

/**
 * Nests the message and the wait in `data`, where the functions under test look for them.
 */
const recusa = (message: string, time?: number) => new ErroHttp(400, { data: { error: { message }, time } });

it('names the cause of a refusal', () => {
  assert.equal(causaDaFalha(recusa('INVALID_CODE')), 'codigoErrado');
  assert.equal(causaDaFalha(recusa('SESSION_EXPIRED')), 'expirou');
  for (const outra of [recusa('OUTRA'), new ErroHttp(500, 'Erro'), new Error('rede')]) {
    assert.equal(causaDaFalha(outra), undefined);
  }
});

it('says from which minute on the next code can be asked for', () => {
  const as = (hora: string) => new Date(`2027-01-05T${hora}`);
  // 10:00:20 plus 90 seconds is 10:01:50; from second 15 on a minute is added, giving 10:02. In
  // the third case 10:59:35 plus 30 seconds is 11:00:05, which stays 11:00.
  assert.equal(quandoTentar(recusa('', 90_000), as('10:00:20')), 'após 10:02');
  assert.equal(quandoTentar(recusa('', 30_000), as('10:59:00')), 'após 11:00');
  assert.equal(quandoTentar(recusa('', 30_000), as('10:59:35')), 'após 11:00');
  assert.equal(quandoTentar(recusa(''), as('10:00:00')), 'mais tarde');
});
