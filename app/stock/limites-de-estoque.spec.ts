/*
 * Checks how stock limits are read from the configuration and how chosen option items count
 * against them. The helpers build a configuration, an option group and an order line, with
 * defaults that a case overrides. Demand is worked out per unit of a line, then multiplied by the
 * units and added to what other lines take.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { produto } from '../catalog/choices/cardapio-de-exemplo';
import type { Produto } from '../catalog/produto';
import type { OpcaoPedido } from '../orders/record/produto-pedido';
import { demandaDoItem, itemEmFalta, lerLimites, limitaVendas, semLimites } from './limites-de-estoque';

const configuracao = (estoque: boolean, fabricacao: boolean, ativado = true) => ({
  ativado,
  permitirVendaAcimaQuantidadeEstoque: estoque,
  permitirVendaAcimaQuantidadeFabricacao: fabricacao,
});
const molho = { id: 'molho', nome: 'Molho', preco: '2,00' };
const opcao = (escolha: Partial<OpcaoPedido>): OpcaoPedido => ({
  id: 'o',
  nome: 'Molhos',
  qnt: 1,
  obrigatorio: false,
  ...escolha,
});
const linha = (opcoes: OpcaoPedido[], outros: Partial<Produto> = {}) => ({
  produto: { ...produto(outros), preco: 1 },
  opcoes,
});

it('limits sales only by the quantities that the business does not want to exceed', () => {
  assert.equal(limitaVendas(undefined), false);
  assert.equal(limitaVendas(configuracao(true, true)), false);
  // Neither quantity may be exceeded here, yet nothing is limited while the stock is switched off.
  assert.equal(limitaVendas(configuracao(false, false, false)), false);
  const quantidades = [
    { produtoId: 'agua', quantidade: 3, vinculo: 'Proprio' as const },
    { itemId: 'molho', quantidade: 0, vinculo: 'Usa' as const },
  ];
  assert.deepEqual([...lerLimites(configuracao(false, true), quantidades)], [['agua', 3]]);
  // A limit of 0 stays in the map: it means that nothing is left, while a missing id means no
  // limit.
  assert.deepEqual([...lerLimites(configuracao(true, false), quantidades)], [['molho', 0]]);
});

it('counts a chosen item for every unit of its line, and once for each time that other lines take it', () => {
  const limites = { ...semLimites, itens: new Map([['molho', 4]]) };
  const umMolho = linha([opcao({ item: molho })]);
  const outra = linha([opcao({ qnt: 3, itens: [{ ...molho, qnt: 2 }] })]);
  const emOutras = ({ id }: { id: string }) => demandaDoItem([outra], id);
  // 4 units take 4 of the item, which just reaches the limit and is still allowed.
  assert.equal(itemEmFalta(umMolho, 4, limites), undefined);
  // 3 units take 3, and the other line takes 2, the count on its item rather than the 3 of its
  // group. That makes 5, over the limit of 4.
  assert.deepEqual(itemEmFalta(umMolho, 3, limites, emOutras), { nome: 'Molho', limite: 4 });
  assert.equal(itemEmFalta(umMolho, 99, semLimites), undefined);
});

it('counts flavours that share a pizza by their part of it, and scoops whole', () => {
  const sabores = [opcao({ sabor: true, item: molho }), opcao({ sabor: true, item: { ...molho, id: 'outro' } })];
  // Two flavours are chosen, so each counts 1 / 2 = 0.5.
  assert.equal(demandaDoItem([linha(sabores, { qntSabores: 2 })], 'molho'), 0.5);
  assert.equal(demandaDoItem([linha(sabores, { qntSabores: 2, somarPrecoSabores: true })], 'molho'), 1);
});
