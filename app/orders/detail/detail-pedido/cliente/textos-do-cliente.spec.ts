/*
 * Checks msgTaxa for an open neighbourhood, for the same after a rejection, and for a delivery
 * that needs no decision.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { novoPedido, type Pedido } from '../../../record/pedido';
import { msgTaxa } from './textos-do-cliente';

it('tells the customer how it stands with a delivery without a fee', () => {
  // The given fields come last and so override the open neighbourhood.
  const nota = (outros: Partial<Pedido>) => msgTaxa({ ...novoPedido(), st_entrega: 'novoBairro', ...outros });
  assert.equal(nota({ status: 'Novo' }), 'Vamos verificar se conseguiremos entregar no seu bairro');
  assert.equal(nota({ status: 'Rejeitado' }), 'Infelizmente não conseguimos te atender!');
  assert.equal(nota({ status: 'Confirmado', st_entrega: 'novoOk' }), undefined);
});
