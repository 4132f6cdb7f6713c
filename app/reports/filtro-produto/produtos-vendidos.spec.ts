/*
 * Checks how the records of single days are added up by product and by chosen item, first for
 * whole days and then for a window that runs past midnight. Both tests use the same two days.
 * Their data mix numbers with texts such as '40,00' and leave out some fields, so conversion and
 * defaults are tried as well.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { Timestamp } from 'firebase/firestore';
import { momentoDe } from '../../core/time/fuso';
import type { BalancoProdutos } from '../balanco-produtos';
import { compararVendas, itensVendidos, produtosVendidos } from './produtos-vendidos';

const venda = (hora: string, quantidade: number, total: number) => ({
  dataHora: Timestamp.fromDate(momentoDe('2024-03-10', hora)),
  quantidade,
  total,
});
const bacon = {
  nome: 'Bacon',
  valorUnitario: 2,
  quantidade: 3,
  total: 6,
  intervalos: [venda('19:00', 1, 2), venda('23:00', 2, 4)],
};
/**
 * The newest day comes first, so 'Pizza grande' at 40 has to win over 'Pizza' at 35.
 */
const DIAS: BalancoProdutos[] = [
  {
    dia: Timestamp.now(),
    produtos: {
      pizza: {
        nome: 'Pizza grande',
        valorUnitario: '40,00',
        quantidade: 3,
        total: 120.2,
        intervalos: [venda('19:00', 1, 40.1), venda('23:00', 2, 80.1)],
        opcoes: { borda: { nome: 'Borda', itens: { bacon } }, extra: { nome: 'Extra', itens: { bacon } } },
      },
      salada: { nome: 'Salada', valorUnitario: 60, peso: 0.5, total: 30 },
    },
  },
  {
    dia: Timestamp.now(),
    produtos: {
      pizza: {
        nome: 'Pizza',
        valorUnitario: 35,
        quantidade: '1',
        total: 35.1,
        opcoes: { borda: { nome: 'Bordas', itens: { bacon } } },
      },
      salada: { nome: 'Salada', valorUnitario: 60, peso: '1,25', total: 75 },
      suco: { nome: 'Suco', valorUnitario: 9, quantidade: 10, total: 90 },
    },
  },
];

it('adds up the days of a period under the newest name and price, the best sold first', () => {
  // The sums come unsorted. Salada leads by its 1.75 kg, although 10 units of Suco were sold.
  const vendidos = produtosVendidos(DIAS).sort(compararVendas);
  assert.deepEqual(
    vendidos.map(({ nome, valorUnitario, quantidade, peso, total }) => [nome, valorUnitario, quantidade, peso, total]),
    [
      ['Salada', 60, 0, 1.75, 105],
      ['Suco', 9, 10, 0, 90],
      ['Pizza grande', 40, 4, 0, 155.3],
    ],
  );
  // Bacon was sold 3 times in each of three places: twice under 'borda', which gives 6, and once
  // under 'extra'.
  const [item] = itensVendidos(DIAS);
  assert.equal(item!.quantidade, 9);
  assert.deepEqual(
    item!.produtos.map(({ nome, nomeOpcao, quantidade }) => [nome, nomeOpcao, quantidade]),
    [
      ['Pizza grande', 'Borda', 6],
      ['Pizza grande', 'Extra', 3],
    ],
  );
});

it('counts only what was sold in a part of the day', () => {
  const noite = { de: '22:00', ate: '02:00' };
  // Only the 23:00 sales lie in the window. Salada and Suco have no intervalos and drop out
  // entirely.
  const [pizza, ...outros] = produtosVendidos(DIAS, noite);
  assert.deepEqual([pizza!.quantidade, pizza!.total, outros.length], [2, 80.1, 0]);
  assert.equal(itensVendidos(DIAS, noite)[0]!.quantidade, 6);
});
