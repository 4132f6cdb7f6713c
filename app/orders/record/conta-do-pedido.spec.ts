/*
 * Checks the arithmetic of a bill whose total is adjusted step by step and never added up anew.
 * The tests feed the result of one change into the next, because mistakes show there: an old
 * discount, surcharge or service charge has to come out before the new one goes in.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { novoPedido, type Pedido } from './pedido';
import { trocoInvalido } from './troco';
import {
  atualizarConta,
  comAcrescimo,
  comDesconto,
  comForma,
  comTipo,
  semDesconto,
  somar,
  trocarAjuste,
  trocarTaxaDeServico,
} from './conta-do-pedido';

/**
 * An order of 100 unless a test says otherwise, so percentages and differences can be read off
 * directly.
 */
const pedido = (outros: Partial<Pedido>): Pedido => ({ ...novoPedido(), valor_total: 100, ...outros });

it('accepts exact cash, whatever binary fractions make of the sum', () => {
  const valor_total = 5.9 + 5.9 + 7.9;
  // What the customer pays with, and whether that is refused. One cent short of 19.70 is, while
  // null and 0,00 pass although they lie below the total.
  const casos: [string | null, boolean][] = [
    ['19,70', false],
    ['19,69', true],
    ['50,00', false],
    [null, false],
    ['0,00', false],
  ];
  for (const [troco, invalido] of casos) {
    assert.equal(trocoInvalido(pedido({ valor_total, forma_pagamento: 'Dinheiro', troco })), invalido, troco ?? '');
  }
  assert.equal(
    atualizarConta(pedido({ valor_total, forma_pagamento: 'Dinheiro', troco: '20,00' })).troco_do_cliente,
    0.3,
  );
  // 1,00 would be far too little in cash, but with Pix it is not looked at.
  assert.equal(trocoInvalido(pedido({ forma_pagamento: 'Pix', troco: '1,00' })), false);
});

it('gives a discount up to the total, and takes the one before it back', () => {
  const comDez = comDesconto(pedido({}), '10,00')!;
  assert.equal(comDez.valor_total, 90);
  // The 10 goes back first, 90 + 10 = 100, and then 15 comes off. Taking it from the 90 would give
  // 75.
  assert.equal(comDesconto(comDez, '15,00')!.valor_total, 85);
  assert.deepEqual([comDesconto(comDez, '')!.valor_total, comDesconto(comDez, '')!.descontoEquipe], [100, null]);
  // The limit is the total before the discount, 100 and not 90, so this is one cent too much.
  assert.equal(comDesconto(comDez, '100,01'), undefined);
  assert.equal(semDesconto(comDez).valor_total, 100);
  // Another sum of fractions: a discount of the whole bill must be accepted and leave exactly 0.
  const tudo = pedido({ valor_total: 4.5 + 12.9 + 7.9 });
  assert.equal(comDesconto(tudo, '25,30')!.valor_total, 0);
});

it('charges for service as long as the order is eaten here', () => {
  // The 10 percent is already set but not charged while the order is taken away. Changing back to
  // Levar removes the 10 from the total and clears acrescimo.
  const levar = pedido({ tipo: 'Levar', valorAcrescimo: 10 });
  const comer = comTipo(levar, 'Consumir');
  assert.deepEqual([comer.valor_total, comer.acrescimo], [110, 10]);
  assert.deepEqual([comTipo(comer, 'Levar').valor_total, comTipo(comer, 'Levar').acrescimo], [100, null]);
});

it('holds either a discount or a surcharge', () => {
  const comCinco = comAcrescimo(pedido({}), '5,00');
  assert.deepEqual([comCinco.valor_total, comAcrescimo(comCinco, '').valor_total], [105, 100]);
  assert.equal(trocarAjuste(comCinco, false).valor_total, 100);
  assert.equal(trocarAjuste(comDesconto(pedido({}), '10,00')!, true).valor_total, 100);
});

it('charges the service at a table on what is in the order now', () => {
  const mesa = atualizarConta(pedido({ tipo: 'Consumir', valor_total: 50, valorAcrescimo: 10 }));
  assert.deepEqual([mesa.acrescimo, mesa.valor_total], [5, 55]);
  // 55 + 20 = 75 still contains the old charge of 5. Without it 70 is left, of which 10 percent is
  // 7, hence 77.
  const comMais = atualizarConta({ ...mesa, valor_total: somar(mesa.valor_total, 20) });
  assert.deepEqual([comMais.acrescimo, comMais.valor_total], [7, 77]);
  // Switching to reais resets the rate to 0, so 77 falls to 70. The 3 given next is an amount, not
  // a percentage.
  const emReais = trocarTaxaDeServico(comMais, true);
  assert.equal(emReais.valor_total, 70);
  assert.equal(atualizarConta({ ...emReais, valorAcrescimo: 3 }).valor_total, 73);
  assert.equal(atualizarConta(pedido({ tipo: 'Entregar', valorAcrescimo: 10 })).valor_total, 100);
});

it('forgets the details of a payment that is made in another way', () => {
  const emDinheiro = pedido({ forma_pagamento: 'Dinheiro', troco: '200,00', troco_do_cliente: 100 });
  const { troco, troco_do_cliente } = comForma(emDinheiro, 'Pix');
  assert.deepEqual([troco, troco_do_cliente], [null, null]);
});
