/*
 * Checks which weights are offered for given limits and stock, by their readable texts. Limits are
 * in kg, and null means that the product sets none.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { pesosOferecidos } from './pesos';

const textos = (minPeso: number | null, maxPeso: number | null, estoque?: number) =>
  pesosOferecidos({ minPeso, maxPeso }, estoque).map(({ texto }) => texto);

it('offers the weights between the least and the most of the product', () => {
  const centenas = ['600 gramas', '700 gramas', '800 gramas', '900 gramas', '1 kg'];
  assert.deepEqual(textos(0.3, 1), ['300 gramas', '350 gramas', '400 gramas', '450 gramas', '500 gramas', ...centenas]);
  // Up to 2.5 kg there are 10 steps of 50 g, 4 of 100 g and 16 from 1 kg on: 30. A most of 0.02 is
  // raised to 50 g, which gives 9 steps of 5 g from 10 g.
  const casos: [string[], quantos: number, primeiro: string, ultimo: string][] = [
    [textos(null, 2.5), 30, '50 gramas', '2,5 kg'],
    [textos(null, null), 105, '50 gramas', '10 kg'],
    [textos(null, 0.08), 15, '10 gramas', '80 gramas'],
    [textos(null, 0.02), 9, '10 gramas', '50 gramas'],
    [textos(1.5, 3), 11, '2 kg', '3 kg'],
    // Otherwise there would be nothing to buy.
    [textos(1.2, 1.8), 7, '1,2 kg', '1,8 kg'],
  ];
  for (const [pesos, quantos, primeiro, ultimo] of casos) {
    assert.deepEqual([pesos.length, pesos[0], pesos.at(-1)], [quantos, primeiro, ultimo]);
  }
});

it('offers no more than there is in stock', () => {
  assert.equal(textos(null, 5, 1.2).at(-1), '1,2 kg');
  // An empty stock leaves nothing to offer.
  assert.deepEqual(textos(0.3, 5, 0), []);
  // Without a largest weight the stock is not looked at.
  assert.equal(textos(null, null, 1).at(-1), '10 kg');
});
