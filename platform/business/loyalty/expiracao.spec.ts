/*
 * Checks that the back end and the app agree on when products expire after some have gone into a
 * reward.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { Timestamp } from 'firebase/firestore';
import type { PontoFidelidade } from '../../../app/accounts/usuario';
import { proximaExpiracao } from '../../../app/loyalty/proxima-expiracao';
import { dataDeExpiracao } from './expiracao';

test('products that were used for a reward neither expire nor take newer ones with them', () => {
  const dia = (numero: number) => new Date(2026, 0, numero);
  const entradas = [
    { ganho: 10, produtoId: 'pizza', data: dia(1), dataExpiracao: dia(31) },
    { utilizou: 1, resgatouProduto: true, produtoId: 'linha', data: dia(20) },
    { ganho: 2, produtoId: 'pizza', data: dia(21), dataExpiracao: dia(51) },
  ];
  const programa = { qntProdutos: 10, qntProdutosParaGanhar: 1, qntDiasExpirar: 30, tipoExpiracao: 'todos' } as const;
  // The reward cost ten products, taken from the oldest first. With 2 left, both are from day 21
  // and the date is day 51; with 3, one from day 1 remains and sets day 31. A date of its own
  // would be day 52.
  const expira = (scoreProdutos: number) =>
    dataDeExpiracao(programa, { score: 0, scoreProdutos, pontos: entradas as never }, dia(22));
  assert.deepEqual([expira(2), expira(3)], [dia(51), dia(31)]);

  // The app's function reads Firestore timestamps instead of dates.
  const pontos = entradas.map(({ data, dataExpiracao, ...entrada }): PontoFidelidade => ({
    ...entrada,
    data: Timestamp.fromDate(data),
    dataExpiracao: dataExpiracao && Timestamp.fromDate(dataExpiracao),
  }));
  assert.deepEqual(proximaExpiracao({ pontos, scoreProdutos: 2 })?.dataExpiracaoProxima.toDate(), dia(51));
});
