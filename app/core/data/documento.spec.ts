/*
 * Checks paraDocumento on a missing value in a record, in its list and in an object within that
 * list.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { Timestamp } from 'firebase/firestore';
import { paraDocumento } from './documento';

it('turns members without a value into null at every depth, and leaves dates alone', () => {
  const data = Timestamp.fromMillis(0);
  const registro = { nome: undefined, data, itens: [undefined, { preco: undefined }] };
  assert.deepEqual(paraDocumento(registro), { nome: null, data, itens: [null, { preco: null }] });
});
