/*
 * Checks the flavour price under each rule, with no flavours, and with one not yet chosen.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { precoDosSabores, type RegraDosSabores } from './preco-dos-sabores';

/**
 * Prices as typed, totals as numbers: 1000 + 1000 + 1100 cents over three is 1033.33, rounded to
 * 10.33.
 */
const exemplos: [precos: string[], regra: RegraDosSabores, total: number][] = [
  [['40,00', '50,00'], 'fracionar', 45],
  [['40,00', '50,00'], 'maisCaro', 50],
  [['40,00', '50,00'], 'somar', 90],
  [['10,00', '10,00', '11,00'], 'fracionar', 10.33],
  [[], 'maisCaro', 0],
];

for (const [precos, regra, total] of exemplos) {
  it(`charges ${total} for the flavours ${precos.join(' + ')} by the rule "${regra}"`, () => {
    const sabores = precos.map((preco) => ({ item: { preco } }));
    assert.equal(precoDosSabores(sabores, regra), total);
  });
}

// The empty entry still divides: 4000 cents over two gives 20.
it('counts a flavour that is still to be chosen as free', () => {
  assert.equal(precoDosSabores([{ item: { preco: '40,00' } }, {}], 'fracionar'), 20);
});
