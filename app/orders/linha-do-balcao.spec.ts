/*
 * Checks how an order line gets its units, weight, price and reward units, and how chosen options
 * are put into words. Lines start from `linhaDoBalcao` and pass through the functions that change
 * them, which work out `valor` again each time.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { produto } from '../catalog/choices/cardapio-de-exemplo';
import type { Produto } from '../catalog/produto';
import { comMaisUnidades, comProduto, escolhasDaOpcao, linhaDoBalcao, pesada } from './linha-do-balcao';

const agora = new Date('2030-03-01T21:00:00Z');
const escolhido = (preco: number, outros: Partial<Produto> = {}, precoInicial = preco) => ({
  produto: { ...produto(outros), preco, precoInicial },
  opcoesDoProduto: [],
});

it('begins with one unit, or with a kilogram that is then weighed', () => {
  const { qnt, peso, valor, ps, statusProduto } = linhaDoBalcao(escolhido(15), agora);
  assert.deepEqual([qnt, peso, valor, ps.length, statusProduto], [1, undefined, 15, 1, 'A preparar']);
  const porPeso = linhaDoBalcao(escolhido(46, { medida: 'Kilograma' }, 40), agora);
  assert.deepEqual([porPeso.qnt, porPeso.peso, porPeso.valor], [undefined, 1, 46]);
  // Half of 40 is 20, and the 6 by which `preco` exceeds `precoInicial` stay whole: 26. The reward
  // unit is dropped by weighing.
  const meio = pesada({ ...porPeso, qntResgatado: 1 }, 0.5);
  assert.deepEqual([meio.valor, meio.peso], [26, 0.5]);
});

it('charges the units that are no reward, and all of them once the product was changed', () => {
  // Two of three units are a reward, so one is charged: 30.
  const tres = { ...linhaDoBalcao(escolhido(30), agora), qnt: 3, qntResgatado: 2, valor: 30 };
  const dois = comMaisUnidades(tres, -1, agora);
  // With no more units than rewards the value stays at 0 and does not turn negative.
  assert.deepEqual([dois.qnt, dois.valor, comMaisUnidades(dois, -1, agora).valor], [2, 0, 0]);
  assert.equal(comMaisUnidades(tres, 1, agora).valor, 60);
  // `comProduto` drops `qntResgatado`, so both units count: 2 x 34.
  assert.equal(comProduto(dois, escolhido(34)).valor, 68);
  // The kitchen has made all three by that time, and would begin anew without it.
  assert.deepEqual(dois.ps, tres.ps);
});

it('tells what was chosen', () => {
  const grupo = { id: 'g', nome: 'Molhos', qnt: 3, obrigatorio: false };
  const itens = [
    { id: 'b', nome: 'Barbecue', preco: '2,00', qnt: 2 },
    { id: 't', nome: 'Tártaro', preco: 0 },
  ];
  // The formatted price may hold a no-break space, which would fail against the plain one.
  assert.equal(escolhasDaOpcao({ ...grupo, itens }).replace(/\u00a0/g, ' '), '2x Barbecue R$ 2,00, Tártaro');
  assert.equal(escolhasDaOpcao({ ...grupo, itens: [] }), 'Não escolheu');
});
