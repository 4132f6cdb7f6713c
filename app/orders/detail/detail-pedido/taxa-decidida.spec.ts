/*
 * Runs orders through `taxaDecidida` and compares the whole returned patch, so a field too many
 * fails as well as a wrong amount.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { novoPedido } from '../../record/pedido';
import { taxaDecidida } from './taxa-decidida';

it('puts the fee into the total once, and counts the change again', () => {
  // The total of 50 has no fee in it yet, so 7.5 gives 57.5. With an old fee of 8 included, a free
  // delivery gives 50 - 8 = 42. Cash of 100,00 against 57.5 turns the change from 50 into 42.5.
  const pedido = { ...novoPedido(), valor_total: 50, st_entrega: 'novoBairro' as const };
  const casos = [
    [pedido, 7.5, { valor_total: 57.5, valor_entrega: 7.5, st_entrega: 'novoOk' }],
    [pedido, null, { valor_total: 50, valor_entrega: 0, st_entrega: 'gratis' }],
    // A fee from before goes with the decision.
    [{ ...pedido, valor_entrega: 8 }, null, { valor_total: 42, valor_entrega: 0, st_entrega: 'gratis' }],
    [
      { ...pedido, forma_pagamento: 'Dinheiro' as const, troco: '100,00', troco_do_cliente: 50 },
      7.5,
      { valor_total: 57.5, valor_entrega: 7.5, st_entrega: 'novoOk', troco_do_cliente: 42.5 },
    ],
  ] as const;
  for (const [umPedido, taxa, esperado] of casos) assert.deepEqual(taxaDecidida(umPedido, taxa), esperado);
});
