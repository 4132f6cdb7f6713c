/*
 * Checks refunds and receipts together, since `aDevolver` works from what `recebimentos` counts as
 * received. The status stays null throughout, so the rules for cancelled and finished orders play
 * no part.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { aDevolver, recebimentos } from './recebimentos';
import { novoPedido, type Pedido } from './pedido';

it('says what goes back of a paid order that becomes cheaper, and whether somebody has to count it out', () => {
  const dinheiro = { fp: 'Dinheiro', valor: 20 } as const;
  const noApp = { fp: 'Pagamento online no celular', valor: 30 } as const;
  const [peloApp, aDar] = ['Estorno pelo app', 'A devolver'];
  // With 30 paid in the app and 20 in cash, a total of 15 leaves 35 over: 30 go back through the
  // app, 5 by hand.
  const casos: [pedido: Partial<Pedido>, total: number, volta: Record<string, number>][] = [
    [{ pago: true, forma_pagamento: 'Dinheiro' }, 50, {}],
    [{ pago: true, forma_pagamento: 'Dinheiro' }, 44.9, { [aDar]: 5.1 }],
    [{ pago: true, forma_pagamento: noApp.fp }, 44.9, { [peloApp]: 5.1 }],
    [{ pago: true, forma_pagamento: 'Dinheiro', partesPagas: [noApp, dinheiro] }, 40, { [peloApp]: 10 }],
    [{ pago: true, forma_pagamento: 'Dinheiro', partesPagas: [noApp, dinheiro] }, 15, { [peloApp]: 30, [aDar]: 5 }],
    [{ pago: false, forma_pagamento: null, partesPagas: [dinheiro] }, 20, {}],
    [{ pago: false, forma_pagamento: noApp.fp, partesPagas: [dinheiro] }, 15, { [aDar]: 5 }],
    [{ pago: false, forma_pagamento: noApp.fp }, 10, {}],
  ];
  for (const [pedido, total, volta] of casos) {
    const sobras = aDevolver({ ...novoPedido(), valor_total: 50, ...pedido }, total);
    // Keyed by label, so the sequence of the entries is not compared.
    assert.deepEqual(Object.fromEntries(sobras.map(({ rotulo, valor }) => [rotulo, valor])), volta);
  }
});

it('counts nothing for a bill of which nothing is left, however it was split before', () => {
  // `valor_total` stays 0, so `partes` stops before it would set the 20 against it and add a part
  // of -20.
  const gratis: Pedido = { ...novoPedido(), pago: true, formasPagamento: [{ fp: 'Dinheiro', valor: 20 }] };
  assert.deepEqual(recebimentos(gratis), []);
});
