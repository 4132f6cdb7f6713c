/*
 * Checks the due date of a sale on credit against a table of cases, for both ways of charging.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { vencimentoDaVenda } from './vencimento-da-venda';

it('charges an order after some days, or with the bill on which it stands', () => {
  const porPedido = { configPrazo: 'cobrarPorPedido' as const, qntDiasCobrarPedido: 7 };
  const fechaDia20 = { configPrazo: 'diaFaturamento' as const, diaFechamento: 20, diaFaturamentoPrazo: 5 };
  const fechaNoFim = { ...fechaDia20, diaFechamento: 31 };
  // Each case has the day of the sale, the rules, the customer's day, and the closing and due days
  // expected. A sale of 21 December misses the closing on the 20th, so it closes on 20 January and
  // is due on 5 February.
  const casos = [
    ['2024-12-28', porPedido, null, undefined, '2025-01-04'],
    ['2024-03-10', { ...porPedido, qntDiasCobrarPedido: 1e12 }, null, undefined, '2034-03-08'],
    ['2024-03-10', fechaDia20, 1e9, '2024-03-20', '2024-03-31'],
    ['2024-03-10', fechaDia20, null, '2024-03-20', '2024-04-05'],
    ['2024-03-20', fechaDia20, null, '2024-03-20', '2024-04-05'],
    ['2024-12-21', fechaDia20, null, '2025-01-20', '2025-02-05'],
    ['2024-03-10', fechaDia20, '25', '2024-03-20', '2024-03-25'],
    ['2024-02-10', fechaNoFim, 31, '2024-02-29', '2024-03-31'],
  ] as const;
  for (const [dia, regras, diaDoCliente, fechamento, vencimento] of casos) {
    const { fechamento: fecha, vencimento: vence } = vencimentoDaVenda(dia, regras, diaDoCliente);
    assert.deepEqual([fecha, vence], [fechamento, vencimento]);
  }
});
