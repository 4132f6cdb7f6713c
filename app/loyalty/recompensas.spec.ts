/*
 * Checks the sums of a programme that rewards the number of products bought: how many units a
 * balance has earned, and how many purchases are missing once the cart is counted. The goal is ten
 * products throughout.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { produto } from '../catalog/choices/cardapio-de-exemplo';
import { faltamParaGanhar, recompensasDisponiveis } from './recompensas';

const linha = (qnt: number | undefined, acumular: boolean) => ({
  qnt,
  produto: { ...produto({ fidelidade: { acumular } }), preco: 10 },
});

it('gives as many products as were earned by full goals', () => {
  // Only full goals count: 25 holds two tens, which give 2 x 3 = 6 where each goal wins three.
  const casos = [
    [9, 1, 0],
    [10, 1, 1],
    [25, 1, 2],
    [25, 3, 6],
  ] as const;
  for (const [scoreProdutos, qntProdutosParaGanhar, recompensas] of casos) {
    assert.equal(recompensasDisponiveis({ qntProdutos: 10, qntProdutosParaGanhar }, { scoreProdutos }), recompensas);
  }
});

it('counts what is in the cart towards the next goal', () => {
  const fidelidade = { qntProdutos: 10, qntProdutosParaGanhar: 1 };
  const faltam = (...linhas: ReturnType<typeof linha>[]) => faltamParaGanhar(fidelidade, { scoreProdutos: 6 }, linhas);
  // Six of ten leaves 4. The five units that do not collect change nothing, and a line without a
  // quantity counts as one.
  assert.deepEqual([faltam(), faltam(linha(2, true), linha(5, false)), faltam(linha(undefined, true))], [4, 2, 3]);
  // 6 + 9 passes the goal, and the answer stops at zero.
  assert.equal(faltam(linha(9, true)), 0);
  // Nobody collects what is given away.
  assert.equal(faltam({ ...linha(9, true), produto: { ...linha(9, true).produto, preco: 0 } }), 4);
  // Two plates are two, and one that was weighed in crumbs is not fifty.
  const pesadas = (vezes: number, peso: number) => Array(vezes).fill({ ...linha(undefined, true), peso });
  // Two plates of 350 g remain two units. Fifty of 1 g weigh 50 g together, which is one started
  // portion of 100 g, so they count as one.
  assert.deepEqual([faltam(...pesadas(2, 0.35)), faltam(...pesadas(50, 0.001))], [2, 3]);
});
