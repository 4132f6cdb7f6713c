/*
 * Checks how proximoCodigo starts, counts on and cuts off.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { proximoCodigo } from './codigo-insumo';

// An empty list gives the first code, and order does not matter. From 99999 comes 100000, of which
// the first five digits remain.
it('proposes the code after the highest one', () => {
  assert.equal(proximoCodigo([]), '00001');
  assert.equal(proximoCodigo(['00007', '00012', '00003']), '00013');
  assert.equal(proximoCodigo(['99999']), '10000');
});
