/*
 * Compares an order before and after an edit, and checks when mudaPagamento reports that money
 * agreed on or received in one way would now come in another. One table holds the cases, with both
 * the edits that count as such a change and similar ones that do not.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { mudaPagamento } from './muda-pagamento';
import { novoPedido, type FormaPagamentoPedido, type Pedido } from './pedido';

/**
 * A bill of 60 by default, which dinheiro20 and dinheiro40 cover together, as pix60 does alone.
 */
const conta = (dados: Partial<Pedido>) => ({ ...novoPedido(), valor_total: 60, ...dados }) as Pedido;
const parte = (fp: string, valor: number) => ({ fp, valor }) as FormaPagamentoPedido;
const [dinheiro20, dinheiro40, pix60] = [parte('Dinheiro', 20), parte('Dinheiro', 40), parte('Pix', 60)];

test('what was agreed on or received in one way does not come in another', () => {
  const emDinheiro = { forma_pagamento: 'Dinheiro' } as const;
  const dividida = { pago: true, formasPagamento: [dinheiro20, dinheiro40] };
  // Paid in full by its parts, 60 + 40 = 100. Raising the total to 110 leaves 10 open without
  // touching what was received.
  const pagaAosPoucos = { pago: true, partesPagas: [pix60, dinheiro40], valor_total: 100 };
  const peloApp = { pago: true, forma_pagamento: 'Pagamento online no celular' } as const;
  // The surcharge lifts 60 to 80. If 60 was already paid in cash, Pix may cover the other 20; a
  // split of 60 by Pix and 20 in cash would turn cash received into Pix, so that counts as a
  // change.
  const comAcrescimo = { acrescimo: 20, valor_total: 80 };
  // The second state is laid over the first, so it lists just what the edit alters; all else
  // carries over.
  const casos: [oQue: string, antes: Partial<Pedido>, depois: Partial<Pedido>, muda: boolean][] = [
    ['the first choice', {}, { forma_pagamento: 'Pix' }, false],
    ['another one', emDinheiro, { forma_pagamento: 'Pix' }, true],
    ['others besides', emDinheiro, { formasPagamento: [pix60] }, true],
    // Cent by cent, all of it would.
    ['a cent of it', emDinheiro, { formasPagamento: [parte('Dinheiro', 59.99), parte('Pix', 0.01)] }, true],
    ['what was off the bill for a moment', { ...emDinheiro, valor_total: 0 }, { formasPagamento: [pix60] }, true],
    ['a split bill that is split anew', dividida, { formasPagamento: [pix60] }, true],
    ['one that is no longer split', dividida, { formasPagamento: null }, true],
    ['one that is owed after all', dividida, { forma_pagamento: 'A prazo' }, true],
    ['one of which something is taken off', dividida, { formasPagamento: [dinheiro40], valor_total: 40 }, false],
    ['the last part, which has not come', pagaAosPoucos, { pago: false }, true],
    ['a bill that has grown since', pagaAosPoucos, { pago: false, acrescimo: 10, valor_total: 110 }, false],
    ['a surcharge on one', { ...emDinheiro, pago: true }, { ...comAcrescimo, forma_pagamento: 'Pix' }, false],
    [
      'all of it besides',
      { ...emDinheiro, pago: true },
      { ...comAcrescimo, formasPagamento: [pix60, dinheiro20] },
      true,
    ],
    ['the rest of one', { ...pagaAosPoucos, ...emDinheiro, pago: false }, { forma_pagamento: 'Pix' }, false],
    ['what was paid in the app, which nobody can change', peloApp, { forma_pagamento: 'Dinheiro' }, false],
    ['what has gone back of it', { ...peloApp, valor_total: 0, descontoEquipe: 60 }, { valor_total: 60 }, true],
  ];
  for (const [oQue, antes, depois, muda] of casos) {
    assert.equal(mudaPagamento(conta(antes), conta({ ...antes, ...depois })), muda, oQue);
  }
});
