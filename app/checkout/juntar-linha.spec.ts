/*
 * Feeds lines one by one through `adicionarLinha`, starting from an empty cart, and reduces the
 * result to pairs of quantity and amount. How many pairs are left shows what was joined; the
 * amounts show that the joined line was priced anew.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { Timestamp } from 'firebase/firestore';
import { grupo, produto } from '../catalog/choices/cardapio-de-exemplo';
import { novaOpcaoPedido, type ProdutoEscolhido, type ProdutoPedido } from '../orders/record/produto-pedido';
import { adicionarLinha } from './juntar-linha';
import { montarLinha, type ProdutoPronto } from './montar-linha';

const suco: ProdutoEscolhido = { ...produto({ aceitaOpcoes: true }), preco: 12 };
const lasanha: ProdutoEscolhido = { ...produto({ medida: 'Kilograma' }), preco: 46, precoInicial: 40 };
const opcoes = ['Gelo', 'Açúcar'].map((nome) => novaOpcaoPedido(grupo(nome)));

let criadas = 0;
/**
 * Each call gets its own id and moment; with shared ones `encontrarAdicionada` would take the
 * second line for the first and drop it.
 */
const linha = (pronto: Partial<ProdutoPronto> = {}): ProdutoPedido =>
  montarLinha(
    { produto: suco, opcoes, ...pronto },
    { id: `${++criadas}`, opcoes: [], ps: [new Timestamp(criadas, 0)] },
  );
const quantidades = (...linhas: ProdutoPedido[]) =>
  linhas.reduce(adicionarLinha, []).map(({ qnt, peso, valor }) => [qnt ?? peso, valor]);

it('joins what is the same, with the whole new quantity', () => {
  assert.deepEqual(quantidades(linha(), linha({ qnt: 3 })), [[4, 48]]);
  // One of the three units is a reward, so two are charged: 2 × 12 = 24.
  assert.deepEqual(quantidades(linha({ resgates: 1 }), linha({ qnt: 2 })), [[3, 24]]);
});

it('keeps apart what differs in notes or options, also in their order', () => {
  assert.equal(quantidades(linha(), linha({ observacoes: 'sem canudo' })).length, 2);
  assert.equal(quantidades(linha(), linha({ opcoes: opcoes.toReversed() })).length, 2);
  // The last two are equal, yet stay apart: a new line is compared with just the first of its
  // product, here the one with notes.
  assert.equal(quantidades(linha({ observacoes: 'gelado' }), linha(), linha()).length, 3);
});

it('knows a line again that came back from the database', () => {
  const guardada = linha();
  // Neither another order of the keys nor `null` for a missing `item` may count as a difference.
  guardada.opcoes = guardada.opcoes.map((opcao) => ({
    ...Object.fromEntries(Object.entries(opcao).reverse()),
    item: null as unknown as undefined,
  })) as typeof opcoes;
  assert.deepEqual(quantidades(guardada, linha()), [[2, 24]]);
});

it('adds up weights, but never to one that is a reward', () => {
  const meioQuilo = linha({ produto: lasanha, peso: 0.5 });
  assert.deepEqual(quantidades(meioQuilo), [[0.5, 26]]);
  // The fixed 6 is charged once: 6 + 0.8 × 40 = 38, while two separate lines would come to 26 + 18
  // = 44.
  assert.deepEqual(quantidades(meioQuilo, linha({ produto: lasanha, peso: 0.3 })), [[0.8, 38]]);
  assert.deepEqual(quantidades(linha({ produto: lasanha, peso: 0.5, resgates: 1 }), meioQuilo), [
    [0.5, 0],
    [0.5, 26],
  ]);
});

it('adds a line once, however often it is sent', () => {
  const [primeira, outra] = [linha(), linha()];
  // `outra` is recognised by its moment, which the joined line took over, and `primeira` by its
  // id.
  assert.deepEqual(quantidades(primeira, outra, outra, primeira), [[2, 24]]);
});
