/*
 * Checks how receipt lines get their value and how the total is added up from them.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import type { Produto } from '../../catalog/produto';
import { comPreco, comQuantidade, novaLinha, totalDaNota } from './linha-da-nota';

it('adds up what is sold by the piece and by weight, to the cent', () => {
  const pastel = novaLinha({ id: 'p', nome: 'Pastel', preco: '25,90', medida: 'Unidade' } as Produto);
  const bolo = novaLinha({ id: 'b', nome: 'Bolo', preco: '20,00' } as Produto);
  // A product without `medida` is sold by weight, so the cake gets `peso` and not `qnt`.
  assert.deepEqual([pastel.qnt, pastel.valor, bolo.peso, bolo.valor], [1, 25.9, 1, 20]);
  const tres = comQuantidade(pastel, 3);
  const meio = comQuantidade(bolo, 0.5);
  assert.deepEqual(
    [tres.valor, meio.valor, comPreco(tres, '12,50').valor, comPreco(tres, null).valor],
    [77.7, 10, 37.5, 0],
  );

  assert.equal(totalDaNota([tres], null, 77.7), 0);
  // In cents: 7770 + 1000 + 790 − 60 = 9500, which is 95.
  assert.equal(totalDaNota([tres, meio], 7.9, 0.6), 95);
  // 1000 − 3000 cents stays negative and is not cut off at 0.
  assert.equal(totalDaNota([meio], null, 30), -20);
});
