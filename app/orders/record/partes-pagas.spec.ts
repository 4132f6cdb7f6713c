/*
 * Runs pairs of a stored order and its new total through `aDevolver`, and compares each result
 * with the one refund expected, or with undefined where nothing goes back.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { aDevolver } from './partes-pagas';
import { novoPedido, type Pedido } from './pedido';

it('says what goes back of a paid order that becomes cheaper, and whether somebody has to count it out', () => {
  const dinheiro = { fp: 'Dinheiro', valor: 20 } as const;
  const noApp = { fp: 'Pagamento online no celular', valor: 30 } as const;
  // Paid in full, 50 coming down to 44.9 gives 5.1. Where only 20 in cash came in, a total of 15
  // gives 5: the open 30 is no refund.
  const casos: [pedido: Partial<Pedido>, total: number, esperado: object | undefined][] = [
    [{ pago: true, forma_pagamento: 'Dinheiro' }, 50, undefined],
    [{ pago: true, forma_pagamento: 'Dinheiro' }, 44.9, { rotulo: 'A devolver', valor: 5.1 }],
    [{ pago: true, forma_pagamento: noApp.fp }, 44.9, { rotulo: 'Estorno pelo app', valor: 5.1 }],
    [
      { pago: true, forma_pagamento: 'Dinheiro', partesPagas: [noApp, dinheiro] },
      40,
      { rotulo: 'Estorno pelo app', valor: 10 },
    ],
    [{ pago: false, forma_pagamento: null, partesPagas: [dinheiro] }, 20, undefined],
    [{ pago: false, forma_pagamento: noApp.fp, partesPagas: [dinheiro] }, 15, { rotulo: 'A devolver', valor: 5 }],
    [{ pago: false, forma_pagamento: noApp.fp }, 10, undefined],
  ];
  for (const [pedido, total, esperado] of casos) {
    // The row is spread last, so its payment replaces the unpaid defaults.
    assert.deepEqual(aDevolver({ ...novoPedido(), valor_total: 50, ...pedido }, total), esperado);
  }
});
