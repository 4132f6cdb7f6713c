/*
 * Checks how open orders are laid over the tables in use. Three fixed tables, 3 to 5, and small
 * builders for shifts and orders feed `mesasComPedidos`, and the tests compare order ids or titles
 * by position. Tables come first in their own order, and what is left over follows them.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { Timestamp } from 'firebase/firestore';
import type { Horario } from '../../../hours/horario';
import { novoPedido, type Pedido, type StatusPedido } from '../../record/pedido';
import { mesasComPedidos } from './mesas-com-pedidos';

const mesas = [3, 4, 5].map((numero) => ({ id: `m${numero}`, numero, on: true }));
const turno = (outros: Partial<Horario>) => ({ id: 't', ...outros }) as Horario;

/**
 * Spreads a fresh `novoPedido()` each time, so no order shares state with another.
 */
function pedido(id: string, numero_mesa: number | string | null, status: StatusPedido): Pedido {
  return { ...novoPedido(), id, numero_mesa, status };
}

it('shows every open order, the first of each table in its place, and frees a table whose orders have ended', () => {
  const pedidos = [
    pedido('a', 3, 'Cancelado'),
    pedido('b', 3, 'Rejeitado'),
    pedido('c', 4, 'Finalizado'),
    pedido('d', 4, 'Confirmado'),
    pedido('e', 4, 'Em andamento'),
    pedido('f', '5', 'Cliente quer finalizar'),
  ];
  const nasMesas = (umTurno?: Horario) => mesasComPedidos(mesas, pedidos, umTurno).map((lugar) => lugar.pedido?.id);
  // Table 3 has only ended orders and stays free. Table 4 skips 'c' and takes 'd', table 5 matches
  // although its number is the string '5', and 'e' follows as a fourth place behind 'd'.
  assert.deepEqual(nasMesas(turno({ status: 'Aberto' })), [undefined, 'd', 'f', 'e']);
  assert.deepEqual(nasMesas(turno({ status: 'Fechado', pausado: true })), [undefined, 'd', 'f', 'e']);
  assert.deepEqual(nasMesas(turno({ status: 'Fechado' })), [undefined, 'd', 'f', 'e']);
  const finalizados = turno({ status: 'Fechado', finalizarPedidos: true });
  assert.deepEqual(nasMesas(finalizados), [undefined, undefined, undefined]);
  // The end of the shift finishes no bill that is begun after it.
  const depois = { ...pedido('g', 3, 'Em andamento'), ultimoPasso: Timestamp.fromMillis(1001) };
  // The last step at 1001 ms lies after the end of the shift at 1000 ms, so the order keeps its
  // table.
  const [mesa3] = mesasComPedidos(mesas, [depois], { ...finalizados, termino: Timestamp.fromMillis(1000) });
  assert.equal(mesa3!.pedido?.id, 'g');
  // Without a shift no order counts as open, but the three tables are still listed.
  assert.deepEqual(nasMesas(), [undefined, undefined, undefined]);
});

it('forgets no open bill, whatever has become of its table', () => {
  // No table 9 is in use, and the second order has no table at all, so its title falls back to its
  // number.
  const pedidos = [pedido('a', 9, 'Confirmado'), { ...pedido('b', null, 'Em andamento'), numero: 16 }];
  const lugares = mesasComPedidos(mesas, pedidos, turno({ status: 'Aberto' }));
  assert.deepEqual(
    lugares.map(({ titulo }) => titulo),
    ['MESA 3', 'MESA 4', 'MESA 5', 'MESA 9', 'N. 16'],
  );
});
