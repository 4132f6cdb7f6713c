/*
 * Checks the wording for how an order reaches the customer, with one test per row of a table.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { novoPedido, type Pedido } from '../../orders/record/pedido';
import { tipoNoHistorico } from './tipo-no-historico';

/**
 * An unknown district asks for confirmation while the order is open; the "novoBairro" rows are
 * closed orders, so they read "Entregou" or "Era pra entregar" instead.
 */
const casos: [Pedido['status'], Pedido['tipo'], Pedido['st_entrega'], texto: string][] = [
  ['Finalizado', 'Levar', null, 'Retirou'],
  ['Finalizado', 'Entregar', 'novoBairro', 'Entregou'],
  ['Cancelado', 'Entregar', 'novoBairro', 'Era pra entregar'],
  ['Rejeitado', 'Consumir', null, 'Era pra consumir'],
  ['Novo', 'Entregar', 'distanciaMaior', 'Entrega a confirmar'],
  ['Novo', 'Entregar', 'novoOk', 'Entregar'],
  ['Agendado', 'Levar', null, 'Retirar'],
  ['Em andamento', 'Consumir', null, 'Consumir'],
  ['Em cadastro', null, null, ''],
];

for (const [status, tipo, st_entrega, texto] of casos) {
  it(`${status}, ${tipo}, ${st_entrega}: "${texto}"`, () => {
    // `novoPedido` supplies the remaining members, so a row names just the three that matter here.
    assert.equal(tipoNoHistorico({ ...novoPedido(), status, tipo, st_entrega }), texto);
  });
}
