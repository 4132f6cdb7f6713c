/*
 * Pins the text of etiqueta for slots from an hour to over a week ahead, and across month ends,
 * where counting each month as 30 days departs from the calendar.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { etiqueta } from './etiqueta';

it('says in how many days a slot comes', () => {
  // 31 January to 1 February gives 30 + 1 - 31 = 0, and 28 February to 1 March gives 30 + 1 - 28 =
  // 3.
  const casos: [hoje: string, inicio: string, texto: string][] = [
    ['2024-03-10T20:00', '2024-03-10T21:00', 'Em breve'],
    ['2024-03-10T20:00', '2024-03-11T08:00', '1 dia'],
    ['2024-03-10T20:00', '2024-03-17T08:00', '7 dias'],
    ['2024-03-10T20:00', '2024-03-18T08:00', '+7 dias'],
    ['2024-01-31T20:00', '2024-02-01T08:00', 'Em breve'],
    ['2023-02-28T20:00', '2023-03-01T08:00', '3 dias'],
    ['2024-12-31T20:00', '2025-01-02T08:00', '1 dia'],
  ];
  for (const [hoje, inicio, texto] of casos) {
    assert.equal(etiqueta(new Date(`${inicio}-03:00`), new Date(`${hoje}-03:00`)).texto, texto, `${hoje} -> ${inicio}`);
  }
});
