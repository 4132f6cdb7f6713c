/*
 * Checks that amounts, phone numbers and lines stored in older forms come out uniform, and that a
 * current order passes through unchanged.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { lerPedido } from './ler-pedido';
import { novoPedido, type Pedido } from './pedido';

it('reads orders of older apps, and leaves those of today as they are', () => {
  const antigo = {
    status: 'Finalizado',
    valor_total: '45,50',
    valorAcrescimo: null,
    acrescimo: '5.5',
    cliente: { nome: 'Eva', celular: 41999998888 },
    produtos: [{ valor: '40' }, null],
  };
  const { valor_total, valor_entrega, valorAcrescimo, acrescimo, cliente, produtos } = lerPedido<Pedido>(
    antigo as never,
  );
  assert.deepEqual([valor_total, valor_entrega, valorAcrescimo, acrescimo], [45.5, 0, 0, 5.5]);
  assert.deepEqual(cliente, { nome: 'Eva', celular: '41999998888' });
  // The null entry is dropped before places are counted, and the line without an id is named after
  // its place.
  assert.deepEqual(produtos, [{ id: 'linha-0', valor: 40, ps: [], produto: {}, opcoes: [] }]);
  assert.deepEqual(lerPedido<Pedido>({ status: 'Novo', produtos: null } as never).produtos, []);

  // The total keeps its third decimal, and null and 0 in optional amounts stay distinct.
  const atual: Pedido = { ...novoPedido(), valor_total: 24.145, acrescimo: null, cupom: 0 };
  assert.deepEqual(lerPedido(atual), atual);
});
