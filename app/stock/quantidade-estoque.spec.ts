/*
 * Checks textoQuantidade: kilos and litres have three places, units only those they need, what
 * rounds to nothing loses its minus, and a missing quantity reads 0.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import type { UnidadeMedida } from './insumo';
import { textoQuantidade } from './quantidade-estoque';

it('writes a quantity in the unit in which it is stored', () => {
  const casos: [number | undefined, UnidadeMedida, string][] = [
    [2.5, 'Quilograma', '2,500'],
    [2.5, 'Unidade', '2,5'],
    [-0.75, 'Litro', '-0,750'],
    [0.0004, 'Litro', '0,000'],
    [undefined, 'Unidade', '0'],
  ];
  for (const [valor, unidade, texto] of casos) assert.equal(textoQuantidade(valor, unidade), texto);
});
