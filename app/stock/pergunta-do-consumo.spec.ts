/*
 * Checks each outcome of perguntaDoConsumo: nothing for equal units, one fixed sentence for what
 * is sold by the kilo, and otherwise a sentence built around the stock's unit.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { perguntaDoConsumo } from './pergunta-do-consumo';

it('asks how much is sold with one only where it is counted otherwise', () => {
  assert.equal(perguntaDoConsumo('produto', 'Quilograma', 'Quilograma'), undefined);
  assert.equal(perguntaDoConsumo('produto', 'Quilograma', 'Litro'), 'Quantas unidade do insumo este produto consume');
  const emLitros = '1 unidade do item equivale a quantos litros do insumo';
  assert.equal(perguntaDoConsumo('item', 'Unidade', 'Litro'), emLitros);
});
