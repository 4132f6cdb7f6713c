/*
 * Checks what closing decisions do to an order: its total, the change, the details of the payment
 * and what is left to pay. Tables of cases go through `comFechamento`, and the last test calls
 * `restante` directly. Many amounts are picked because their sums are not whole cents in floating
 * point.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { totalNegativo } from '../record/conta-do-pedido';
import { faltaPagar } from '../record/partes-pagas';
import { novoPedido, type Pedido } from '../record/pedido';
import { restante } from '../record/partes-pagas';
import { trocoInvalido } from '../record/troco';
import { comFechamento, type Fechamento } from './conta-fechada';

function pedido(outros: Partial<Pedido>): Pedido {
  return { ...novoPedido(), forma_pagamento: 'Dinheiro', ...outros };
}

it('takes the exact cash for a total that is not exact inside', () => {
  // 12.34 * 1.1 is about 13.574, so 13,57 counts as exact and 13,56 is one cent short. An empty
  // text means that no change was asked for, which gives null and not 0.
  const casos: [number, string, boolean, number | null][] = [
    [9.9 * 3, '29,70', false, 0],
    [12.34 * 1.1, '13,57', false, 0],
    [12.34 * 1.1, '13,56', true, -0.01],
    [42.5, '50,00', false, 7.5],
    [42.5, '', false, null],
  ];
  for (const [valor_total, troco, falta, devolve] of casos) {
    const fechado = comFechamento(pedido({ valor_total }), { troco });
    assert.deepEqual([trocoInvalido(fechado), fechado.troco_do_cliente], [falta, devolve], `${valor_total} ${troco}`);
  }
});

it('replaces the surcharge and discount that the total holds', () => {
  // The total already holds the old adjustment, so only the difference is applied: 60 - 10 + 5 =
  // 55, and 42 + 8 = 50. A discount of 13.57 on 13.574 leaves 0.004, which must become a plain 0.
  // With no decision the total stays as it is, unrounded.
  const casos: [Partial<Pedido>, Fechamento, number][] = [
    [{ valor_total: 60, acrescimo: 10 }, { acrescimo: null }, 50],
    [{ valor_total: 60, acrescimo: 10 }, { acrescimo: 5 }, 55],
    [{ valor_total: 42, descontoEquipe: 8 }, { descontoEquipe: 0 }, 50],
    [{ valor_total: 19.9 + 5.5 + 7.3 }, { descontoEquipe: 32.7 }, 0],
    [{ valor_total: 12.34 * 1.1, acrescimo: 1.234 }, { descontoEquipe: 13.57 }, 0],
    [{ valor_total: 12.34 * 1.1, acrescimo: 1.234 }, {}, 12.34 * 1.1],
  ];
  for (const [outros, fechamento, total] of casos) {
    assert.equal(comFechamento(pedido(outros), fechamento).valor_total, total);
  }
  // One cent too much stays negative and is not raised to 0, because the screens find a discount
  // that is too large by this.
  assert.ok(totalNegativo(comFechamento(pedido({ valor_total: 20 }), { descontoEquipe: 20.01 })));
});

it('keeps only what belongs to the way of payment', () => {
  const tudo = { tipoCartao: 'Crédito Visa', chavePix: 'a@b.com', troco: '50,00' };
  const detalhes = (fechamento: Fechamento) => {
    const { forma_pagamento, tipoCartao, chavePix, troco } = comFechamento(pedido({ valor_total: 30 }), fechamento);
    return [forma_pagamento, tipoCartao, chavePix, troco];
  };
  assert.deepEqual(detalhes({ ...tudo, forma_pagamento: 'Pix' }), ['Pix', null, 'a@b.com', null]);
  assert.deepEqual(detalhes({ ...tudo, forma_pagamento: 'Dinheiro' }), ['Dinheiro', null, null, '50,00']);
  // A split has no single way of payment, so the details that belong to one go too.
  const formasPagamento = [{ fp: 'Pix', valor: 30 } as const];
  assert.deepEqual(detalhes({ ...tudo, formasPagamento }), [null, null, null, null]);
});

it('leaves of an order that was paid before a surcharge to pay, and nothing else', () => {
  const pix = 'Pagamento automático via PIX';
  // A surcharge of 6 turns 74 into 80, and the 74 already paid leaves 6. Without a rise in the
  // total, an order paid in the app keeps its way of payment, while one paid at the shop can be
  // corrected.
  const casos: [Pedido['forma_pagamento'], Fechamento, number, string | null][] = [
    [pix, { acrescimo: 6 }, 6, null],
    [pix, { acrescimo: 6, forma_pagamento: 'Dinheiro' }, 6, 'Dinheiro'],
    [pix, { forma_pagamento: 'Dinheiro' }, 0, pix],
    [pix, { descontoEquipe: 4 }, 0, pix],
    ['Pix', { acrescimo: 6 }, 6, 'Pix'],
    ['Pix', { acrescimo: 6, forma_pagamento: 'Dinheiro' }, 6, 'Dinheiro'],
    // It was said wrong.
    ['Pix', { forma_pagamento: 'Dinheiro' }, 0, 'Dinheiro'],
  ];
  for (const [forma_pagamento, fechamento, falta, forma] of casos) {
    const fechado = comFechamento(pedido({ valor_total: 74, pago: true, forma_pagamento }), fechamento);
    assert.deepEqual([faltaPagar(fechado), fechado.forma_pagamento], [falta, forma]);
  }
});

it('counts the parts of a split bill in cents', () => {
  const partes = (...valores: number[]) => valores.map((valor) => ({ fp: 'Dinheiro' as const, valor }));
  // Added as floats, 0.1 and 0.2 exceed 0.3, so the rest has to be compared in cents.
  assert.equal(restante(100, partes(33.33, 33.33, 33.34)), 0);
  assert.equal(restante(100, partes(33.33, 66.66)), 0.01);
  assert.equal(restante(0.3, partes(0.1, 0.2)), 0);
});
