/*
 * Checks the wording at the limits between silence, hours and days.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { abertoHaMuito } from './aberto-ha-muito';

it('tells how long the cash register has been open, from 12 hours on', () => {
  const agora = new Date('2026-03-31T23:00:00Z');
  const dizer = (horas: number) => abertoHaMuito(new Date(agora.getTime() - horas * 3_600_000), agora);
  // 72.5 hours are cut to 72 and still told in hours; 84 / 24 = 3.5 rounds to 4 days. An opening
  // 12 hours ahead counts like one behind.
  assert.deepEqual([11.99, 12.99, 13, 24, 72.5, 73, 84, -12].map(dizer), [
    undefined,
    'Seu caixa já está aberto à 12 horas!',
    'Seu caixa já está aberto à mais de 12 horas!',
    'Seu caixa já está aberto a 24 horas!',
    'Seu caixa já está aberto a 72 horas!',
    'Seu caixa já está aberto a 3 dias!',
    'Seu caixa já está aberto a 4 dias!',
    'Seu caixa já está aberto à 12 horas!',
  ]);
});
