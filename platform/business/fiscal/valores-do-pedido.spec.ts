/*
 * Checks that what valoresDoPedido declares adds up to the order. Small orders are built from
 * linha, and declarar boils the result down to line amounts, delivery fee, discount and total,
 * which are compared with a table of cases.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { novoPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { ProdutoPedido } from '../../../app/orders/record/produto-pedido';
import { valoresDoPedido } from './valores-do-pedido';

const linha = (valor: number, nome = 'Pizza') =>
  ({
    id: nome,
    qnt: 1,
    valor,
    opcoes: [],
    ps: [],
    produto: { id: nome, nome, preco: valor },
  }) as unknown as ProdutoPedido;

function declarar(pedido: Partial<Pedido>) {
  // Two product names steer the lookup: Novidade has no codes, and Gorjeta has codes that keep it
  // off receipts.
  const valores = valoresDoPedido({ ...novoPedido(), ...pedido }, ({ produto }) =>
    produto.nome === 'Novidade' ? null : { emiteNf: produto.nome !== 'Gorjeta' },
  );
  return [valores.produtos.map(({ valor }) => valor), valores.valorEntrega, valores.desconto, valores.total];
}

test('a receipt adds up to its order, whatever was added to it or taken off', () => {
  const tres = [linha(10), linha(10), linha(10)];
  // Shares are counted in cents: a surcharge of 100 over three equal lines gives 33, 34 and 33. In
  // the last case 40 was charged as 36; of that discount of 4 the line of 10 takes 1 with it, so
  // 30 less 3 leaves 27.
  const casos: [string, Partial<Pedido>, unknown[]][] = [
    ['nothing else', { produtos: tres, valor_total: 30 }, [[10, 10, 10], 0, 0, 30]],
    ['a surcharge', { produtos: tres, acrescimo: 1, valor_total: 31 }, [[10.33, 10.34, 10.33], 0, 0, 31]],
    [
      'a fee, a surcharge, a coupon, points and a discount of the staff',
      {
        produtos: tres,
        valor_entrega: 7.9,
        acrescimo: 0.01,
        cupom: 5,
        desc: 1.11,
        descontoEquipe: 2,
        valor_total: 29.8,
      },
      [[10, 10.01, 10], 7.9, 8.11, 29.8],
    ],
    ['a line taken as a reward', { produtos: [linha(0), linha(9.9)], valor_total: 9.9 }, [[9.9], 0, 0, 9.9]],
    ['old orders that name no surcharge', { produtos: [linha(10)], valor_total: 11 }, [[11], 0, 0, 11]],
    [
      'a line that is on no receipt, and its part of the discount',
      { produtos: [linha(30), linha(10, 'Gorjeta')], cupom: 4, valor_total: 36 },
      [[30], 0, 3, 27],
    ],
  ];
  for (const [caso, pedido, esperado] of casos) assert.deepEqual(declarar(pedido), esperado, caso);
});

test('a product without fiscal codes is named, and one receipt needs a product', () => {
  assert.throws(() => declarar({ produtos: [linha(5, 'Novidade')], valor_total: 5 }), /dados fiscais de Novidade/);
  assert.throws(() => declarar({ produtos: [linha(5, 'Gorjeta')], valor_total: 5 }), /Nenhum produto/);
});
