/*
 * Checks the rows of the bill as text, label and amount together, in their order. One test covers
 * rows that appear, from a plain total to a bill with everything on it; the other covers rows that
 * must stay away.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { novoPedido, type Pedido } from '../../../record/pedido';
import type { ProdutoPedido } from '../../../record/produto-pedido';
import { valoresDoPedido } from './valores-do-pedido';

/**
 * Builds a takeaway order with one product per amount, so no delivery row gets in unless a test
 * asks for it. The non-breaking space of the currency format becomes a plain one, to keep the
 * expected texts readable.
 */
function conta(outros: Partial<Pedido>, ...linhas: number[]): string[] {
  const produtos = linhas.map((valor) => ({ valor }) as ProdutoPedido);
  return valoresDoPedido({ ...novoPedido(), tipo: 'Levar', produtos, ...outros }).map(({ rotulo, valor }) =>
    `${rotulo} ${valor}`.replace(/\u00a0/g, ' '),
  );
}

it('shows the rows that lead from the lines to what is paid', () => {
  assert.deepEqual(conta({ valor_total: 30 }, 10, 20), ['Total R$ 30,00']);
  // Sums of such fractions need not be exact; compared in cents they equal the total, and no
  // subtotal appears.
  assert.deepEqual(conta({ valor_total: 19.7 }, 5.9, 5.9, 7.9), ['Total R$ 19,70']);
  assert.deepEqual(conta({ tipo: 'Entregar', valor_total: 30 }, 30), ['Taxa de Entrega R$ 0,00', 'Total R$ 30,00']);
  // The amounts add up: 1000 + 8 + 40 - 5 - 10 - 5 = 1028.
  assert.deepEqual(
    conta(
      {
        tipo: 'Entregar',
        valor_total: 1028,
        valor_entrega: 8,
        acrescimo: 40,
        descontoEquipe: 5,
        desc: 10,
        cupom: 5,
        forma_pagamento: 'Dinheiro',
        troco_do_cliente: 72,
      },
      1000,
    ),
    [
      'Subtotal R$ 1.000,00',
      'Taxa de Entrega R$ 8,00',
      'Acréscimo R$ 40,00',
      'Desconto - R$ 5,00',
      'Fidelidade - R$ 10,00',
      'Cupom de Desconto - R$ 5,00',
      'Total R$ 1.028,00',
      'Troco R$ 72,00',
    ],
  );
});

it('leaves out what was set back to nothing, and the change of a card payment', () => {
  // Zeros and null leave no row, and the change of 5 is dropped because the payment is not in
  // cash.
  const pago = { valor_total: 30, acrescimo: 0, descontoEquipe: 0, desc: 0, cupom: null };
  assert.deepEqual(conta({ ...pago, forma_pagamento: 'Maquininha de cartão', troco_do_cliente: 5 }, 30), [
    'Total R$ 30,00',
  ]);
});
