/*
 * Checks ages around the birthday, the length of a leap February and the day-first text without a
 * year.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { anosCompletos, diaDoAno, diasDoMes } from './partes-da-data';

it('counts a year on the birthday, not a day earlier', () => {
  // Month 2 is March, since Date counts months from 0.
  const aniversario = new Date(2027, 2, 5, 0, 10);
  assert.equal(anosCompletos('2009-03-05', aniversario), 18);
  assert.equal(anosCompletos('2009-03-06', aniversario), 17);
  assert.equal(anosCompletos('2008-02-29', new Date(2026, 1, 28)), 17);
});

it('knows the days of a month, and writes one without a year', () => {
  assert.equal(diaDoAno(5, 3), '05-03');
  // Here months count from 1, so 2 is February.
  assert.equal(diasDoMes(2, 2024), 29);
});
