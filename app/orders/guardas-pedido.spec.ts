/*
 * Checks when cancelling an order has to return money, judged by what was received in the app and
 * not by the chosen form of payment alone.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { exigeEstorno } from './guardas-pedido';
import { novoPedido, type Pedido } from './record/pedido';

it('tells that money goes back by itself where any of it was paid in the app', () => {
  const noApp = { fp: 'Pagamento automático via PIX', valor: 30 } as const;
  const dinheiro = { fp: 'Dinheiro', valor: 10 } as const;
  // A part paid in the app is enough, even with cash as the main form or `pago` still false. PIX
  // merely chosen, a card left over from an earlier choice, or an order already cancelled calls
  // for no refund.
  const casos: [pedido: Partial<Pedido>, estorna: boolean][] = [
    [{ pago: true, forma_pagamento: 'Pagamento online no celular' }, true],
    [{ pago: true, forma_pagamento: 'Dinheiro', partesPagas: [noApp, dinheiro] }, true],
    [{ pago: false, partesPagas: [noApp] }, true],
    [{ pago: false, forma_pagamento: noApp.fp }, false],
    // He had chosen a card at first.
    [{ pago: true, forma_pagamento: 'Dinheiro', cartaoPagamento: { id: 'c', tipo: 'CREDITO' } }, false],
    [{ pago: true, forma_pagamento: noApp.fp, status: 'Cancelado' }, false],
  ];
  // The case is spread last, so its fields win over the defaults; the JSON names the failing one.
  for (const [pedido, estorna] of casos) {
    assert.equal(exigeEstorno({ ...novoPedido(), valor_total: 40, ...pedido }), estorna, JSON.stringify(pedido));
  }
});
