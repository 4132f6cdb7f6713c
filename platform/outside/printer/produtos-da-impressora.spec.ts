/*
 * Checks how dishes are shared out between two printers, by the choice made for each category.
 * Every case runs the same three dishes, one per category, through `produtosDaImpressora` once for
 * each printer, and compares how many each of them prints.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { produtosDaImpressora } from './produtos-da-impressora';

const linha = (nome: string, categoria: string) => ({ produto: { nome, categoria: { id: categoria } } }) as never;
const pedido = [linha('Lasanha', 'massas'), linha('Suco', 'bebidas'), linha('Bala', 'doces')];
const destinos = ['cozinha', 'bar'];

type Escolha = string[] | null | undefined;
/**
 * The numbers are the dishes of kitchen and bar. In the third case Suco goes to both, as `salão`
 * does not get the order: the kitchen prints Lasanha and Suco, the bar just Suco, and Bala with
 * its `null` nowhere.
 */
const casos: [string, Escolha, Escolha, Escolha, number, number][] = [
  ['a category without a choice prints everywhere', undefined, undefined, undefined, 3, 3],
  ['each printer has its own dishes', ['cozinha'], ['bar'], null, 1, 1],
  ['dishes whose printer does not get the order print everywhere', ['cozinha'], ['salão'], null, 2, 1],
  ['an order without any printer prints everywhere', null, null, null, 3, 3],
];
for (const [caso, massas, bebidas, doces, cozinha, bar] of casos) {
  it(caso, () => {
    const porCategoria = new Map(Object.entries({ massas, bebidas, doces }));
    const impressas = destinos.map((id) => produtosDaImpressora(pedido, { id }, { destinos, porCategoria }).length);
    assert.deepEqual(impressas, [cozinha, bar]);
  });
}
