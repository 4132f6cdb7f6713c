/*
 * Compares the texts of an order line with literal strings, using small builders that fill in just
 * the fields a case needs. Texts with money pass through `semEspacoFixo` first, so that the
 * expected ones can be typed with a plain space.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { ingrediente, produto } from '../catalog/choices/cardapio-de-exemplo';
import type { OpcaoPedido, ProdutoPedido } from '../orders/record/produto-pedido';
import { exibeAdicionais, exibeIngredientes, exibeOpcao, exibeValor } from './textos-da-linha';

const opcao = (nome: string, escolha: Partial<OpcaoPedido>): OpcaoPedido => ({
  id: nome,
  nome,
  qnt: 1,
  obrigatorio: false,
  ...escolha,
});
/**
 * A quantity that is missing or 0 adds no `qnt` at all, so `exibeOpcao` falls back to its default
 * of 1.
 */
const item = (nome: string, preco: string, qnt?: number) => ({ id: nome, nome, preco, ...(qnt && { qnt }) });
const semEspacoFixo = (texto: string | undefined) => texto?.replace(/\u00a0/g, ' ');

it('tells what was chosen in a group, for all units of the line', () => {
  // The line has 2 units. Two Barbecue in each make "(4)", while the price is 3,00 x 2 = 6,00: it
  // grows with the units of the line, not with the portions. Borda has a single `item`, so its
  // 9,00 stays the price for one unit. Bolas may not repeat an item and therefore shows no count.
  const casos: [OpcaoPedido, string][] = [
    [opcao('Borda', { item: item('Catupiry', '9,00') }), 'Borda: Catupiry + R$ 9,00'],
    [opcao('Sabor 1', { sabor: true, item: item('Calabresa', '58,00') }), 'Sabor 1: Calabresa'],
    [opcao('Borda', {}), 'Borda: não escolheu'],
    [
      opcao('Molhos', {
        qnt: 3,
        permiteRepetirItem: true,
        itens: [item('Barbecue', '3,00', 2), item('Mostarda', '0,00', 1)],
      }),
      'Molhos: (4) Barbecue + R$ 6,00, (2) Mostarda',
    ],
    [opcao('Bolas', { qnt: 2, itens: [item('Creme', '0,00')] }), 'Bolas: Creme'],
  ];
  for (const [escolhida, texto] of casos) assert.equal(semEspacoFixo(exibeOpcao(escolhida, { qnt: 2 })), texto);
});

it('tells what was left out and what was added', () => {
  // Queijo went from 2 to 1 and keeps its number; Cebola is at 0 and reads "Sem".
  const ingredientes = [ingrediente('Queijo', '', { qnt: 1, default: 2 }), ingrediente('Cebola', '', { qnt: 0 })];
  const linha = {
    produto: { ...produto({ ingredientes, adicionais: [ingrediente('Bacon', '', { qnt: 2, default: 0 })] }), preco: 0 },
  };
  assert.equal(exibeIngredientes(linha), 'Ingredientes: 1 Queijo, Sem Cebola');
  assert.equal(exibeAdicionais(linha), 'Adicionais: 2 Bacon');
  // An ingredient as the builder makes it is not reduced, so there is no text, not even the
  // heading.
  assert.equal(
    exibeIngredientes({ produto: { ...produto({ ingredientes: [ingrediente('Ovo')] }), preco: 0 } }),
    undefined,
  );
});

it('tells how much of a line is a reward', () => {
  const texto = (medida: 'Unidade' | 'Kilograma', qnt: number, qntResgatado: number | undefined, valor: number) =>
    semEspacoFixo(
      exibeValor({ produto: { ...produto({ medida }), preco: 0 }, qnt, qntResgatado, valor } as ProdutoPedido),
    );
  assert.equal(texto('Unidade', 2, undefined, 30), 'R$ 30,00');
  assert.equal(texto('Unidade', 2, 2, 0), 'Resgatado');
  // 2 of the 3 units are rewards, and `valor` is printed as given: it is not divided or reduced
  // here.
  assert.equal(texto('Unidade', 3, 2, 15), '2 Resgatado + R$ 15,00');
  assert.equal(texto('Kilograma', 1, 1, 0), undefined);
});
