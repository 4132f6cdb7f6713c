/*
 * Checks how order lines are added up into products and their chosen items: the split of a pizza
 * among its flavours, the unit price, and ids that clash with built-in members. The helpers build
 * lines with only the fields that the sums read, hence the casts.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import type { Local } from '../../../app/core/business-document/local';
import type { ProdutoPedido } from '../../../app/orders/record/produto-pedido';
import type { Stored } from '../frame/plain-values';
import { balancoDosProdutos } from './balanco-dos-produtos';

type Linha = Stored<ProdutoPedido>;
/**
 * Both flavours have the group id `sabores` under different names, so they must end in one group,
 * called "Sabor".
 */
const sabor = (id: string, preco: string, nome: string) => {
  return { id: 'sabores', nome, qnt: 1, obrigatorio: true, sabor: true, item: { id, nome: id, preco } };
};
const borda = { id: 'borda', nome: 'Borda', qnt: 1, obrigatorio: false, item: { id: 'alho', nome: 'Alho', preco: 8 } };
const pizza = (preco: number, outros: object) => {
  const opcoes = [sabor('Frango', '66,00', 'Sabor 1'), sabor('Portuguesa', '64,00', 'Sabor 2'), borda];
  const produto = { id: 'pizza', nome: 'Pizza', preco, precoInicial: 0, qntSabores: 2 };
  return { produto, qnt: 1, valor: preco, opcoes, ...outros } as unknown as Linha;
};

it('shares a pizza and its price among its flavours, and counts a reward without money', () => {
  const vendidos = (preco: number, valorDoSabor: string, outros = {}) => {
    const config = { valorDoSabor } as Local['config'];
    const { opcoes } = balancoDosProdutos([{ produtos: [pizza(preco, outros)] }], config)['pizza']!;
    return Object.values(opcoes).flatMap(({ nome, itens }) =>
      Object.values(itens).map((item) => [nome, item.nome, item.quantidade, item.total]),
    );
  };
  // The dearest flavour sets the price: 66 + 8 for the crust is 74, and each half gets 33.
  assert.deepEqual(vendidos(74, 'maisCaro'), [
    ['Sabor', 'Frango', 0.5, 33],
    ['Sabor', 'Portuguesa', 0.5, 33],
    ['Borda', 'Alho', 1, 8],
  ]);
  // Here each half costs its own share: 33 + 32 + 8 = 73. Of three pizzas one is a reward, so the
  // quantities count three (0.5 × 3 = 1.5) but the money only two (33 × 2 = 66, 2 × 73 = 146).
  assert.deepEqual(vendidos(73, 'fracionar', { qnt: 3, qntResgatado: 1, valor: 146 }), [
    ['Sabor', 'Frango', 1.5, 66],
    ['Sabor', 'Portuguesa', 1.5, 64],
    ['Borda', 'Alho', 3, 16],
  ]);
});

it('names the price of a product without what was chosen with it', () => {
  const batata = { id: 'batata', nome: 'Batata frita', preco: 36, precoInicial: 18 };
  const linhas = [{ produto: batata, qnt: 1, valor: 36 }] as Linha[];
  assert.equal(balancoDosProdutos([{ produtos: linhas }], undefined)['batata']!.valorUnitario, 18);
});

it('counts what has the name of a member that every object has', () => {
  // On a plain object these keys would find an inherited member instead of nothing, and no new sum
  // would be started. The same line twice, at 8 each, must give 16 for the product and for the
  // item.
  for (const id of ['constructor', '__proto__']) {
    const opcoes = [{ ...borda, id, item: { ...borda.item, id } }];
    const linha = pizza(8, { produto: { id, nome: 'Borda', preco: 0 }, opcoes });
    const [produto] = Object.values(balancoDosProdutos([{ produtos: [linha, linha] }], undefined));
    const [item] = Object.values(produto!.opcoes).flatMap(({ itens }) => Object.values(itens));
    assert.deepEqual([produto!.total, item!.total], [16, 16], id);
  }
});
