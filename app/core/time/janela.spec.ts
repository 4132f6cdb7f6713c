/*
 * Checks windows within a day, past midnight and of a single minute, on moments in the default
 * zone.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { momentoDe } from './fuso';
import { dentroDaJanela } from './janela';

it('holds a time of the day to the minute, also past midnight', () => {
  const casos: [de: string, ate: string, dentro: string[], fora: string[]][] = [
    ['18:00', '22:00', ['18:00', '22:00:45'], ['17:59:59', '22:01']],
    ['22:00', '02:00', ['22:00', '23:30', '01:15', '02:00:30'], ['10:00', '21:59', '02:01']],
    ['10:00', '10:00', ['10:00:59'], ['09:59', '10:01']],
  ];
  for (const [de, ate, dentro, fora] of casos) {
    // The filter keeps the order, so comparing with the inside times catches both one wrongly
    // refused and one wrongly let in.
    const passam = [...dentro, ...fora].filter((hora) => dentroDaJanela(momentoDe('2024-03-10', hora), { de, ate }));
    assert.deepEqual(passam, dentro, `${de} a ${ate}`);
  }
});
