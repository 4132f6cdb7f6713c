import assert from 'node:assert/strict';
import { it } from 'node:test';
import { novoPedido, type Pedido } from '../core/pedido';
import type { ProdutoPedido } from '../core/produto-pedido';
import { juntarEdicoes } from './juntar-edicoes';

const linha = (id: string | undefined, valor: number, qnt = 1) => ({ id, valor, qnt }) as ProdutoPedido;
const pizza = linha('pizza', 60);
const suco = linha('suco', 10);

/** A table with a service charge of 10 %. */
function mesa(produtos: ProdutoPedido[], outros: Partial<Pedido> = {}): Pedido {
  const soma = produtos.reduce((total, { valor }) => total + valor, 0);
  const conta = { valorAcrescimo: 10, acrescimo: soma / 10, valor_total: soma * 1.1 };
  return { ...novoPedido(), id: 'p', tipo: 'Consumir', produtos, ...conta, ...outros };
}

it('keeps the lines of two waiters who serve one table at the same time', () => {
  const lido = mesa([pizza, suco]);
  const casos: [string, ProdutoPedido[], ProdutoPedido[], ProdutoPedido[]][] = [
    [
      'both add',
      [pizza, suco, linha(undefined, 5)],
      [pizza, suco, linha('x', 8)],
      [pizza, suco, linha('x', 8), linha(undefined, 5)],
    ],
    ['one removes, one adds', [pizza], [pizza, suco, linha('x', 8)], [pizza, linha('x', 8)]],
    ['both remove the same', [pizza], [pizza], [pizza]],
    [
      'each changes another',
      [pizza, linha('suco', 20, 2)],
      [linha('pizza', 120, 2), suco],
      [linha('pizza', 120, 2), linha('suco', 20, 2)],
    ],
    ['saved twice', [pizza, suco, linha('y', 5)], [pizza, suco, linha('y', 5)], [pizza, suco, linha('y', 5)]],
  ];
  for (const [caso, minhas, guardadas, juntas] of casos) {
    const junto = juntarEdicoes(lido, mesa(minhas), mesa(guardadas))!;
    assert.deepEqual(junto.produtos, juntas, caso);
    assert.equal(junto.valor_total.toFixed(2), mesa(juntas).valor_total.toFixed(2), caso);
  }
});

it('keeps what else each has changed, and gives up only where both have changed one line', () => {
  const lido = mesa([pizza, suco], { observacoes: null });
  const guardado = mesa([pizza, linha('suco', 20, 2)], { numero_mesa: 7 });
  const { observacoes, numero_mesa } = juntarEdicoes(lido, mesa([pizza, suco], { observacoes: 'Janela' }), guardado)!;
  assert.deepEqual([observacoes, numero_mesa], ['Janela', 7]);
  assert.equal(juntarEdicoes(lido, mesa([pizza, linha('suco', 30, 3)]), guardado), undefined);
  assert.equal(juntarEdicoes(lido, mesa([pizza]), guardado), undefined);
});

it('adds nothing to a bill that was paid meanwhile', () => {
  const minha = mesa([pizza, suco, linha(undefined, 5)]);
  assert.equal(juntarEdicoes(mesa([pizza, suco]), minha, mesa([pizza, suco], { status: 'Finalizado' })), undefined);
});
