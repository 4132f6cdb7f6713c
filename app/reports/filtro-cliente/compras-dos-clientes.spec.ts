/*
 * Checks the grouping, sums and order of comprasDosClientes on five orders of two known customers
 * and two that cannot be told.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { novoPedido, type ClientePedido, type Pedido } from '../../orders/pedido';
import { comprasDosClientes } from './compras-dos-clientes';

it('adds up what each known customer has ordered, the most frequent first', () => {
  const pedido = (cliente: ClientePedido | null, valor_total: number, outros: Partial<Pedido> = {}): Pedido => {
    return { ...novoPedido(), cliente, valor_total, ...outros };
  };
  // The id goes before the uid, so both orders of "ana" fall together although only one has a uid.
  const compras = comprasDosClientes([
    pedido({ uid: 'rui', nome: 'Rui' }, 50),
    pedido({ id: 'ana', uid: 'x', nome: 'Ana Sá' }, 0.1, { cupom: 1.1 }),
    pedido({ id: 'ana', nome: 'Ana' }, 0.2, { desc: 2, cupom: 2.2 }),
    pedido(null, 99),
    pedido({ nome: 'Balcão' }, 99),
  ]);
  // 0.1 and 0.2 must give exactly 0.3, which adding in cents ensures. The newest order's name is
  // kept.
  assert.deepEqual(
    compras.map(({ nome, qnt, total, fidelidade, cupom }) => [nome, qnt, total, fidelidade, cupom]),
    [
      ['Ana Sá', 2, 0.3, 2, 3.3],
      ['Rui', 1, 50, 0, 0],
    ],
  );
});
