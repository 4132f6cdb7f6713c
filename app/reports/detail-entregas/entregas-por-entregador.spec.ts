/*
 * Runs one mixed list of orders through `entregasPorEntregador` and compares a short form of each
 * row.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import type { Entregador } from '../../orders/deliverers/entregador';
import { novoPedido, type Pedido } from '../../orders/pedido';
import { entregasPorEntregador } from './entregas-por-entregador';

it('counts deliveries and their fees for each deliverer', () => {
  // Saiu delivers below but is not in the list of deliverers handed over, so his fee of 7 is in no
  // row.
  const [edu, lia, saiu] = ['Edu', 'Lia', 'Saiu'].map((nome) => ({ id: nome, nome }) as Entregador);
  const pedido = (tipo: Pedido['tipo'], valor_entrega?: number, entregador?: Entregador) =>
    ({ ...novoPedido(), tipo, valor_entrega, entregador }) as Pedido;
  const pedidos = [
    pedido('Entregar', 5),
    pedido('Entregar', 0),
    pedido('Entregar'),
    pedido('Entregar', 0.1, edu),
    pedido('Entregar', 0.2, edu),
    // An older order.
    pedido(undefined, 4, edu),
    pedido('Levar', 9, edu),
    pedido(undefined, 0, edu),
    pedido('Entregar', 7, saiu),
  ];
  const linhas = entregasPorEntregador(pedidos, [edu!, lia!]);
  // Edu's fees 0.1, 0.2 and 4 make exactly 4.3 because they are added in cents. His pickup and his
  // order with neither kind nor fee do not count.
  assert.deepEqual(
    linhas.map(({ entregador, pedidos: { length }, gratis, total }) => [entregador?.nome, length, gratis, total]),
    [
      [undefined, 3, 2, 5],
      ['Edu', 3, 0, 4.3],
      ['Lia', 0, 0, 0],
    ],
  );
});
