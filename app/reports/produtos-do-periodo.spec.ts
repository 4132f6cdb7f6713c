/*
 * Checks the running sums of ProdutosDoPeriodo over two days, once with everything counted and
 * once with only the late sales. The days go in oldest first, and the same helper builds the sums
 * for both tests.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { horaEm, momentoDe } from '../core/time/fuso';
import type { BalancoDoProduto } from './balanco-do-produto';
import { ProdutosDoPeriodo } from './produtos-do-periodo';

const venda = (hora: string, quantidade: number, total: number) => {
  return { dataHora: momentoDe('2024-03-10', hora), quantidade, peso: 0, total };
};
const bacon = {
  nome: 'Bacon',
  valorUnitario: 2,
  quantidade: 3,
  peso: 0,
  total: 6,
  intervalos: [venda('19:00', 1, 2), venda('23:00', 2, 4)],
};
/**
 * Spread first, so that a product's own values win. The empty intervalos and opcoes are needed
 * because the sums walk through them without a check.
 */
const vazio = { quantidade: 0, peso: 0, intervalos: [], opcoes: {} };
const DIAS: Record<string, BalancoDoProduto>[] = [
  {
    pizza: {
      ...vazio,
      nome: 'Pizza',
      valorUnitario: 35,
      quantidade: 1,
      total: 35.1,
      opcoes: { borda: { nome: 'Bordas', itens: { bacon } } },
    },
    salada: { ...vazio, nome: 'Salada', valorUnitario: 60, peso: 1.25, total: 75 },
    suco: { ...vazio, nome: 'Suco', valorUnitario: 9, quantidade: 10, total: 90 },
  },
  {
    pizza: {
      ...vazio,
      nome: 'Pizza grande',
      valorUnitario: 40,
      quantidade: 3,
      total: 120.2,
      intervalos: [venda('19:00', 1, 40.1), venda('23:00', 2, 80.1)],
      opcoes: { borda: { nome: 'Borda', itens: { bacon } }, extra: { nome: 'Extra', itens: { bacon } } },
    },
    salada: { ...vazio, nome: 'Salada', valorUnitario: 60, peso: 0.5, total: 30 },
  },
];
/**
 * Works as a reduce because somar returns the object itself. Without a condition, whole balances
 * are added.
 */
const somar = (conta?: (momento: Date) => boolean) => {
  return DIAS.reduce((soma, dia) => soma.somar(dia), new ProdutosDoPeriodo(conta)).resposta();
};

it('adds up the days of a period under the newest name and price, the best sold first', () => {
  // Pizza comes to 1 + 3 = 4 units and 35.1 + 120.2 = 155.3, under the name and price of the later
  // day.
  const { produtos, itens } = somar();
  assert.deepEqual(
    produtos.map(({ nome, valorUnitario, quantidade, peso, total }) => [nome, valorUnitario, quantidade, peso, total]),
    [
      ['Salada', 60, 0, 1.75, 105],
      ['Suco', 9, 10, 0, 90],
      ['Pizza grande', 40, 4, 0, 155.3],
    ],
  );
  assert.equal(itens[0]!.quantidade, 9);
  assert.deepEqual(
    itens[0]!.produtos.map(({ nome, nomeOpcao, quantidade }) => [nome, nomeOpcao, quantidade]),
    [
      ['Pizza grande', 'Borda', 6],
      ['Pizza grande', 'Extra', 3],
    ],
  );
});

it('counts only what was sold in a part of the day', () => {
  // The hours are compared as texts, which sorts like time as long as they have two digits. Only
  // the 23:00 sales pass: 2 pizzas, and 2 of bacon in each of three places, which makes 6.
  const { produtos, itens } = somar((momento) => horaEm(momento) >= '22:00');
  assert.deepEqual([produtos.length, produtos[0]!.quantidade, produtos[0]!.total], [1, 2, 80.1]);
  assert.equal(itens[0]!.quantidade, 6);
});
