import assert from 'node:assert/strict';
import { test } from 'node:test';
import { lerItemDaNfe } from './nota-de-compra';

test('what an invoice counts is read in the units of the stock', () => {
  const casos = [
    ['KG', '1.23456', '10.125', 'Quilograma', 1.235, 10.13],
    ['L', '18.0000', '8.1000000000', 'Litro', 18, 8.1],
    ['UN', '2.5000', '4.9990', 'Unidade', 3, 5],
    ['kg', '10.0000', '1', 'Unidade', 10, 1],
    ['CX', 'três', '', 'Unidade', 0, 0],
  ] as const;
  for (const [uCom, qCom, vUnCom, unidadeMedida, quantidade, precoCusto] of casos) {
    const item = lerItemDaNfe({ xProd: ' AZEITE ', uCom, qCom, vUnCom });
    assert.deepEqual(item, { nome: ' AZEITE ', unidadeMedida, quantidade, precoCusto });
  }
});
