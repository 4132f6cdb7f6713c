/*
 * Tries `recusaDaAtivacao` on new coupons with a few fields changed, taking 2027-01-10 as today.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { novoCupom, type Cupom } from '../cupom';
import { recusaDaAtivacao } from './recusa-da-ativacao';

it('switches on only what customers could use', () => {
  const recusa = (campos: Partial<Cupom>, automatico?: Cupom) =>
    recusaDaAtivacao({ ...novoCupom(), id: 'a', ...campos }, '2027-01-10', automatico)?.message;
  assert.match(recusa({ limiteUso: 5, qntUtilizado: 5 })!, /Limite de uso/);
  assert.match(recusa({ validade: '2027-01-09' })!, /expirou/);
  // The last day itself still counts, and a limit of 0 is no limit, so five uses do not reach it.
  assert.equal(recusa({ validade: '2027-01-10', limiteUso: 0, qntUtilizado: 5 }), undefined);
  assert.match(recusa({ tipo: 'Automático' }, { ...novoCupom(), id: 'b' })!, /cupom automático ativado/);
});
