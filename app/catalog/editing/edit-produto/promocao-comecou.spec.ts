/*
 * Checks promocaoComecou with pairs of a product before and after a change, from a normal price of
 * 30,00 to promotional ones of 25,00 and 24,99.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { promocaoComecou } from './promocao-comecou';

// An empty object stands for a product with no earlier state. An equal promotion in a new object
// is no news, nor is the end of one.
it('has something to tell customers when a promotion begins, or its price changes', () => {
  const normal = { isPromocao: false, preco: '30,00' };
  const promocao = { isPromocao: true, preco: '25,00' };
  assert.ok(promocaoComecou(normal, promocao));
  assert.ok(promocaoComecou({}, promocao));
  assert.ok(promocaoComecou(promocao, { ...promocao, preco: '24,99' }));
  assert.ok(!promocaoComecou(promocao, { ...promocao }));
  assert.ok(!promocaoComecou(promocao, normal));
});
