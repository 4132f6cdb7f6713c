/*
 * Checks the date helpers at their edges: birthdays, leap days and the order of day and month in
 * text.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { anosCompletos, dataLegivel, dataLocal, diaDoAno, diasDoMes } from './partes-da-data';

it('counts a year on the birthday, not a day earlier', () => {
  // Months count from 0 here, so this is 5 March, ten minutes into the birthday.
  const aniversario = new Date(2027, 2, 5, 0, 10);
  assert.equal(anosCompletos('2009-03-05', aniversario), 18);
  assert.equal(anosCompletos('2009-03-06', aniversario), 17);
  // Born on a leap day, one is still 17 on 28 February.
  assert.equal(anosCompletos('2008-02-29', new Date(2026, 1, 28)), 17);
});

it('writes dates for people and for storage', () => {
  assert.equal(dataLegivel('1990-03-05'), '05/03/1990');
  assert.equal(dataLegivel('05-03'), '05/03');
  assert.equal(diaDoAno(5, 3), '05-03');
  // Late in the evening it is already tomorrow in universal time.
  assert.equal(dataLocal(new Date(2027, 0, 2, 23, 30), 3), '2024-01-02');
  assert.equal(diasDoMes(2, 2024), 29);
});
