/*
 * Opens a stored table order with and without the service charge allowed, adds 20 to its total and
 * checks the new total.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { atualizarConta, somar } from '../../record/conta-do-pedido';
import { novoPedido, TipoPedido } from '../../record/pedido';
import { abrirPedido } from './abrir-pedido';

test('a table pays for service what it was charged before the business gave that up', () => {
  const mesa = { ...novoPedido(), tipo: TipoPedido.consumir, valorAcrescimo: 10, acrescimo: 5, valor_total: 55 };
  // The stored 55 is 50 plus 5. After adding 20, 10% of 70 gives 77, while the fixed 5 gives 75.
  for (const [permiteAcrescimoJuros, total] of [
    [true, 77],
    [false, 75],
  ]) {
    const aberto = abrirPedido(mesa, { permiteAcrescimoJuros } as never);
    const comMais = atualizarConta({ ...aberto, valor_total: somar(aberto.valor_total, 20) });
    assert.equal(comMais.valor_total, total);
  }
});
