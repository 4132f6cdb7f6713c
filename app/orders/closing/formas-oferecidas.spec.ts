/*
 * Checks which ways of payment are offered, through tables of accepted forms and expected results.
 * Order counts too, since deepEqual compares the arrays place by place.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { novaConfigLocal } from '../../core/business-document/config-local';
import type { FormaPagamentoTipo } from '../../core/business-document/local';
import {
  formasAoDividir,
  formasAoFechar,
  formasDoCliente,
  formasOferecidas,
  semVendaAPrazo,
} from './formas-oferecidas';

const TODAS = ['Dinheiro', 'Pix', 'Maquininha de cartão', 'Pagamento automático via PIX', 'A prazo'];

it('offers what the business accepts and can be paid at the counter', () => {
  // With [] and credit allowed, 'A prazo' alone makes the list non-empty, so cash is not put in;
  // without credit the list stays empty and becomes ['Dinheiro'].
  const casos: [FormaPagamentoTipo[], boolean, string[]][] = [
    [['Pagamento online no celular'], false, TODAS.slice(0, -1)],
    [['Pagamento online no celular'], true, TODAS],
    [['Dinheiro', 'Pagamento online no celular'], true, ['Dinheiro', 'A prazo']],
    [[], false, ['Dinheiro']],
    [[], true, ['A prazo']],
  ];
  for (const [fps, vendaPrazo, formas] of casos) {
    assert.deepEqual(formasOferecidas({ fps, config: { ...novaConfigLocal(), vendaPrazo } }), formas);
  }
  assert.deepEqual(semVendaAPrazo(['Dinheiro', 'A prazo']), ['Dinheiro']);
  assert.deepEqual(formasDoCliente(['Dinheiro', 'A prazo'], { cliente: { nome: 'Maria' } }), ['Dinheiro']);
  assert.deepEqual(formasDoCliente(['Dinheiro', 'A prazo'], { cliente: { id: 'm' } }), ['Dinheiro', 'A prazo']);
});

it('falls back on cash at the counter only, and offers no credit for a part of a bill', () => {
  assert.deepEqual(formasAoFechar({ fps: [] }), []);
  // An empty list counts as online only here, because every() holds on it, so it yields all but
  // credit and online. With online and 'A prazo' that test fails, both are filtered out and cash
  // remains.
  const casos: [FormaPagamentoTipo[], string[]][] = [
    [['Pagamento online no celular'], TODAS.slice(0, -1)],
    [[], TODAS.slice(0, -1)],
    [['Pagamento online no celular', 'A prazo'], ['Dinheiro']],
    [['Pix', 'A prazo'], ['Pix']],
  ];
  for (const [fps, formas] of casos) assert.deepEqual(formasAoDividir({ fps }), formas);
});
