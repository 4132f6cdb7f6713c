/*
 * Pins down on which date typed hours fall, for a start still to come, a start already past and an
 * end after midnight.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { diaEm, horaEm } from '../core/time/fuso';
import { proximasHoras } from './proximas-horas';

it('puts typed hours on today, or on tomorrow once they have begun', () => {
  // Columns are the time now, both typed hours, then both expected as day and time. At 18:00:40 a
  // start of 18:00 still means today, since seconds are dropped.
  const casos: [string, string, string, string, string][] = [
    ['17:00:20', '18:00', '18:30', '01 18:00', '01 18:30'],
    ['22:00:00', '23:30', '00:30', '01 23:30', '02 00:30'],
    ['18:10:00', '18:00', '18:30', '02 18:00', '02 18:30'],
    ['18:00:40', '18:00', '18:30', '01 18:00', '01 18:30'],
    ['17:00:00', '19:00', '18:00', '01 19:00', '01 18:00'],
  ];
  for (const [agora, inicio, termino, ...esperado] of casos) {
    const horas = proximasHoras({ inicio, termino }, new Date(`2030-03-01T${agora}-03:00`));
    const textos = [horas.inicio, horas.termino].map((data) => `${diaEm(data).slice(8)} ${horaEm(data)}`);
    assert.deepEqual(textos, esperado, `${inicio}-${termino}`);
  }
});
