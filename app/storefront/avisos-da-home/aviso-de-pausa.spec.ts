/*
 * Checks the pause notice for five combinations of what is paused and what the business offers.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { avisoDaPausa } from './aviso-de-pausa';

it('says what customers can still order during a pause', () => {
  // Unless a case says otherwise, the business offers pickup and takes no scheduled orders.
  const aviso = (entregas: boolean, retiradas: boolean, retira = true, agendamento = false) =>
    avisoDaPausa({ pausa: { entregas, retiradas }, agendamento }, retira);
  assert.match(aviso(true, false), /apenas para retirada no local\.$/);
  assert.match(aviso(false, true, true, true), /apenas para entrega\. Você também pode agendar o seu pedido!$/);
  assert.equal(aviso(true, true), 'No momento não estamos recebendo pedidos.');
  // Without pickup, paused deliveries alone already stop all immediate orders.
  assert.match(aviso(true, false, false, true), /apenas pedidos agendados/);
  assert.equal(aviso(false, true, false), '');
});
