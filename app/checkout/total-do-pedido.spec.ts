/*
 * Pins down the arithmetic of an order with small orders and exact amounts. Some cases call the
 * totals directly; others go through `ajustarPedido`, to see that the order it returns carries the
 * corrected discounts, change and address.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { novoPedido, type Pedido } from '../orders/record/pedido';
import type { ProdutoPedido } from '../orders/record/produto-pedido';
import { ajustarPedido } from './ajustar-pedido';
import { abaixoDoMinimoDeVenda, reducaoGuardada, totalDoPedido } from './total-do-pedido';

/**
 * The lines carry nothing but their `valor`, which is enough for the sum. `outros` comes last, so
 * a case can replace any field, the lines included.
 */
function pedido(linhas: number[], outros: Partial<Pedido> = {}): Pedido {
  const produtos = linhas.map((valor) => ({ valor }) as ProdutoPedido);
  return { ...novoPedido(), tipo: 'Entregar', produtos, ...outros };
}

it('adds up lines, fee, points and coupon to the cent', () => {
  // Traced: 33.33 - 3.333 = 29.997, which rounds to 30. In the third, 50 + 12.9 + 5 = 67.9, less
  // 7.5 by loyalty and 6.04 by coupon, is 54.36. In the last, 40 + 4 - 10 = 34.
  const casos: [Pedido, cupom: number, total: number][] = [
    [pedido([0.1, 0.2]), 0, 0.3],
    [pedido([33.33]), 3.333, 30],
    [pedido([50, 12.9], { valor_entrega: 5, desc: 7.5 }), 6.04, 54.36],
    [pedido([40], { acrescimo: 4, descontoEquipe: 10 }), 0, 34],
  ];
  for (const [compra, cupom, total] of casos) assert.equal(totalDoPedido(compra, cupom).valor_total, total);
});

it('never takes off more than there is, and gives back only what it took', () => {
  // Loyalty goes first and takes 40 of the 50, so a coupon of 30 finds just 10 to take.
  assert.deepEqual(totalDoPedido(pedido([50], { desc: 40 }), 30), { valor_total: 0, desc: 40, reducao: 10 });
  // The stored coupon is cut from 80 to the 50 that the order costs.
  const valeMais = pedido([50], { cupomId: 'x', cupom: 80 });
  assert.partialDeepStrictEqual(ajustarPedido(valeMais, 80).pedido, { valor_total: 0, cupom: 50 });
  // Points that paid for the fee, too: without the delivery there is less to pay for.
  const entrega = pedido([10], { valor_entrega: 5, desc: 15 });
  // Without the fee of 5 the order costs 10, so `desc` shrinks from 15 to 10.
  const { pedido: retirada } = ajustarPedido({ ...entrega, tipo: 'Levar' }, 0);
  assert.deepEqual([retirada.valor_total, retirada.desc, retirada.valor_entrega], [0, 10, 0]);
  // A coupon of 20 that leaves a fee of 5 to be paid has taken off 10.
  assert.equal(reducaoGuardada(pedido([10], { valor_entrega: 5, cupom: 20, valor_total: 5 })), 10);
});

it('keeps nothing of a choice that was taken back', () => {
  const antes = pedido([62.5], {
    forma_pagamento: 'Dinheiro',
    troco: '100,00',
    endereco_entrega: { bairro: 'Centro' } as never,
  });
  // 100,00 in cash for 62.50 gives 37.50 back.
  const comTroco = ajustarPedido(antes, 0).pedido;
  assert.equal(comTroco.troco_do_cliente, 37.5);
  // Starts from the adjusted order, so that the change and the address are really there to be
  // cleared.
  const { pedido: mudado } = ajustarPedido({ ...comTroco, forma_pagamento: 'Pix', tipo: 'Levar' }, 0);
  assert.deepEqual([mudado.troco, mudado.troco_do_cliente, mudado.endereco_entrega], [null, null, null]);
});

it('holds deliveries to the smallest order, without their fee and unless they have a discount', () => {
  // The fee is taken out first: 32 - 5 = 27 is below 30, while 35 - 5 = 30 just reaches it. The
  // coupon exempts the third, which is otherwise the same as the first.
  const casos: [Partial<Pedido>, abaixo: boolean][] = [
    [{ valor_total: 32, valor_entrega: 5 }, true],
    [{ valor_total: 35, valor_entrega: 5 }, false],
    [{ valor_total: 32, valor_entrega: 5, cupom: 3 }, false],
  ];
  for (const [compra, abaixo] of casos) assert.equal(abaixoDoMinimoDeVenda(pedido([], compra), '30,00'), abaixo);
  assert.equal(abaixoDoMinimoDeVenda(pedido([], { valor_total: 1 }), null), false);
});
