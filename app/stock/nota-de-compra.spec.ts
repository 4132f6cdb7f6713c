/*
 * Feeds lerItemDaNfe raw invoice strings and compares the whole item. Quantities keep four places
 * (1.23456 gives 1.2346), prices two (10.125 gives 10.13), text that is no number gives 0, unknown
 * units count as Unidade, and names keep their blanks.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { lerItemDaNfe } from './nota-de-compra';

test('what an invoice counts is read as it stands there, with the unit of the stock that it means', () => {
  const casos = [
    ['KG', '1.23456', '10.125', 'Quilograma', 1.2346, 10.13],
    ['L', '18.0000', '8.1000000000', 'Litro', 18, 8.1],
    ['UN', '2.5000', '4.9990', 'Unidade', 2.5, 5],
    ['Kg', '10.4000', '1', 'Quilograma', 10.4, 1],
    ['LT', '0.4000', '30', 'Litro', 0.4, 30],
    ['CX', 'três', '', 'Unidade', 0, 0],
  ] as const;
  for (const [uCom, qCom, vUnCom, unidadeMedida, quantidade, precoCusto] of casos) {
    const item = lerItemDaNfe({ xProd: ' AZEITE ', uCom, qCom, vUnCom });
    assert.deepEqual(item, { nome: ' AZEITE ', unidadeMedida, quantidade, precoCusto });
  }
});
