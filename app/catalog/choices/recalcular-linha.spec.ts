/*
 * Checks how a line that was put together earlier follows a menu that has changed since. A pizza
 * line is built once from the sample menu, and the tests pass it with altered copies of that menu
 * to recalcularLinha, linhaMudou and linhaIncompleta. Because the tests share this line,
 * recalculating must leave it untouched. The sandwich test builds a line of its own, since extras
 * are looked up in a map of ingredients and not in the product.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import type { ProdutoPedido } from '../../orders/record/produto-pedido';
import { novoIngrediente } from '../ingrediente';
import type { OpcaoProduto, Produto } from '../produto';
import { borda, grupo, item, pizza, sanduiche } from './cardapio-de-exemplo';
import { comAdicionais, novasEscolhas, opcoesEscolhidas, produtoEscolhido, type Escolhas } from './escolhas';
import { alternarItem } from './escolher-item';
import { mudarAdicional } from './ingredientes';
import { linhaIncompleta, linhaMudou } from './linha-mudou';
import { recalcularLinha, type IngredientesAtuais } from './recalcular-linha';

/**
 * Starts with valor 0, so a total in an expectation can come from nowhere but the recalculation.
 */
const linhaDe = (produto: Produto, escolhas: Escolhas, qnt = 1): ProdutoPedido => {
  const escolhido = produtoEscolhido(produto, escolhas);
  return { id: 'l', ps: [], qnt, valor: 0, produto: escolhido, opcoes: opcoesEscolhidas(escolhas) };
};

const sabores = pizza.opcoes![0]!;
const nova = novasEscolhas(pizza, 'maisCaro');
/**
 * Two units with the first two flavours and the first crust. By the rule 'maisCaro' the dearest
 * flavour sets the price, so one unit costs 5 + 64 + 9 = 78.
 */
const pizzaEscolhida = linhaDe(
  pizza,
  {
    ...nova,
    sabores: nova.sabores.map((sabor, i) => ({ ...sabor, item: sabores.itens![i] })),
    opcoes: nova.opcoes.map((opcao) => alternarItem(opcao, borda.itens![0]!)),
  },
  2,
);
const cardapio = (preco: string, opcoes: OpcaoProduto[]): Produto => ({ ...pizza, preco, opcoes });

it('calls everything as the menu does now', () => {
  const [calabresa, portuguesa] = sabores.itens!;
  // Copies keep their ids while the names change, and answers are matched to groups and items by
  // id.
  const opcoes = [
    { ...sabores, itens: [{ ...calabresa!, nome: 'Calabresa artesanal' }, portuguesa!] },
    { ...borda, nome: 'Recheio da borda', itens: [{ ...borda.itens![0]!, nome: 'Catupiry original' }] },
  ];
  const renomeada = { ...pizza, nome: 'Pizza gigante', isPromocao: true, opcoes };
  const { produto, opcoes: escolhidas } = recalcularLinha(pizzaEscolhida, renomeada, new Map(), 'maisCaro');
  assert.deepEqual([produto.nome, produto.isPromocao, produto.preco], ['Pizza gigante', true, 5 + 64 + 9]);
  // Flavours keep their numbered names although their group has another one; the crust takes over
  // the new name of its group.
  assert.deepEqual(
    escolhidas.map(({ nome, item: escolhido }) => `${nome}: ${escolhido?.nome}`),
    ['Sabor 1: Calabresa artesanal', 'Sabor 2: Portuguesa', 'Recheio da borda: Catupiry original'],
  );
});

it('keeps a line of which the menu now asks more, for its customer to answer', () => {
  const pedeMolho = cardapio('5,00', [
    ...pizza.opcoes!,
    grupo('Molho', { obrigatorio: true, itens: [item('Pesto', '1,00')] }),
  ]);
  // Gives the pair [changed, incomplete]. A new obligatory group makes the line incomplete without
  // counting as a change to what was chosen.
  const situacao = (produto: Produto) =>
    [linhaMudou, linhaIncompleta].map((regra) => regra(produto, pizzaEscolhida, new Map()));
  assert.deepEqual(
    [situacao(pizza), situacao(pedeMolho)],
    [
      [false, false],
      [false, true],
    ],
  );
});

it('follows every price of the menu', () => {
  const dearer = grupo('Sabores', { sabor: true, itens: [item('Calabresa', '70,00'), item('Portuguesa', '64,00')] });
  const crust = { ...borda, itens: [item('Catupiry', '10,00')] };
  const linha = recalcularLinha(pizzaEscolhida, cardapio('6,00', [dearer, crust]), new Map(), 'maisCaro');
  // The dearest flavour is now 70, so a unit costs 6 + 70 + 10 = 86 and the two units 172.
  assert.deepEqual([linha.produto.preco, linha.valor], [6 + 70 + 10, 172]);
  assert.deepEqual(linha.opcoes[0]!.item!.preco, '70,00');
  // The old line still has its 78: recalcularLinha returns a new one.
  assert.equal(pizzaEscolhida.produto.preco, 5 + 64 + 9);
});

it('charges nothing for what is no longer sold, and notices it', () => {
  const semCatupiry = { ...borda, itens: [item('Catupiry', '9,00', { on: false }), item('Cheddar', '11,00')] };
  // Each case gives whether linhaMudou notices it and the new unit price. New prices alone are no
  // change. An item that is off or whose group is gone adds 0, which leaves 5 + 64 = 69, whereas a
  // group that is merely off still counts its item at 9.
  const casos: [string, Produto, boolean, number][] = [
    ['same menu', pizza, false, 5 + 64 + 9],
    ['other prices', cardapio('7,00', pizza.opcoes!), false, 7 + 64 + 9],
    ['item switched off', cardapio('5,00', [sabores, semCatupiry]), true, 5 + 64],
    ['group switched off', cardapio('5,00', [sabores, { ...borda, on: false }]), true, 5 + 64 + 9],
    ['group gone', cardapio('5,00', [sabores]), true, 5 + 64],
    ['can now be a reward', { ...pizza, fidelidade: { trocar: true } }, true, 5 + 64 + 9],
    ['now sold by weight', { ...pizza, medida: 'Kilograma' }, true, 5 + 64 + 9],
  ];
  for (const [caso, produto, mudou, preco] of casos) {
    assert.equal(linhaMudou(produto, pizzaEscolhida, new Map()), mudou, caso);
    assert.equal(recalcularLinha(pizzaEscolhida, produto, new Map(), 'maisCaro').produto.preco, preco, caso);
  }
});

it('follows the extras too', () => {
  const bacon = { id: 'bacon', nome: 'Bacon', preco: '6,00' };
  const escolhas = mudarAdicional(comAdicionais(novasEscolhas(sanduiche, 'maisCaro'), [bacon]), 'bacon', 1);
  const linha = linhaDe(sanduiche, escolhas);
  const comBacon = (preco: string, on = true): IngredientesAtuais =>
    new Map([['bacon', { ...novoIngrediente(), ...bacon, preco, on }]]);
  const preco = (atuais: IngredientesAtuais) => recalcularLinha(linha, sanduiche, atuais, 'maisCaro').valor;
  // The sandwich comes to 26 without the extra, so bacon at 7 makes 33. Switched off or deleted,
  // it adds nothing.
  assert.deepEqual([preco(comBacon('7,00')), preco(comBacon('7,00', false)), preco(new Map())], [33, 26, 26]);
  assert.deepEqual(
    [comBacon('7,00'), comBacon('7,00', false), new Map()].map((atuais) => linhaMudou(sanduiche, linha, atuais)),
    [false, true, true],
  );
});
