/*
 * Checks that a birthday is recognised from either date, without regard to the year of birth.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { fazAniversario } from './faz-aniversario';

test('a birthday is found by either date, and every year', () => {
  assert.ok(fazAniversario({ dataAniversario: '05-03' }, '2027-03-05'));
  assert.ok(!fazAniversario({ dataAniversario: '05-03' }, '2027-05-03'));
  assert.ok(fazAniversario({ dataAniversario: null, dataNascimento: '1990-03-05' }, '2027-03-05'));
  // 2027 has no 29 February, so the day before 1 March stands in; 2028 has one.
  assert.ok(fazAniversario({ dataNascimento: '2004-02-29' }, '2027-02-28'));
  assert.ok(!fazAniversario({ dataNascimento: '2004-02-29' }, '2028-02-28'));
  assert.ok(!fazAniversario({}, '2027-03-05'));
});
