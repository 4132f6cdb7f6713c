/*
 * Checks the zone conversions and the calendar arithmetic against fixed moments. The zone set by
 * usarFuso is shared by the whole module, so the first test restores the default, on which the
 * naHora test relies.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { dataLegivel, diaDaSemana, diasEntre, somarDias, somarMeses } from './calendario';
import { diaEm, fimDoDia, horaEm, momentoDe, naHora, usarFuso } from './fuso';

it('goes by the clock of the business, not by that of the device', () => {
  // São Paulo is three hours behind this moment and Manaus four, which puts them on different
  // days.
  const meiaNoite = new Date('2030-03-01T03:30:00Z');
  assert.deepEqual([diaEm(meiaNoite), horaEm(meiaNoite)], ['2030-03-01', '00:30']);
  usarFuso('America/Manaus');
  assert.deepEqual([diaEm(meiaNoite), horaEm(meiaNoite)], ['2030-02-28', '23:30']);
  assert.equal(fimDoDia('2030-02-28').toISOString(), '2030-03-01T03:59:59.999Z');
  usarFuso(null);
  assert.equal(fimDoDia('2030-02-28').toISOString(), '2030-03-01T02:59:59.999Z');
});

it('finds the moment of a day and time, also where the clocks are changed', () => {
  // At 2018-11-04 00:00 the two guesses are 03:00 and 02:00 UTC; the second shows 23:00, so the
  // later one wins. 23:30 on 2018-02-17 comes twice, and the first is expected.
  const casos: [dia: string, hora: string, fuso: string, momento: string][] = [
    ['2030-03-02', '19:00', 'America/Sao_Paulo', '2030-03-02T22:00'],
    ['2030-03-02', '7:05', 'Asia/Tokyo', '2030-03-01T22:05'],
    // In those years the clocks were changed at midnight: the first day began at one o'clock, the second hour came twice.
    ['2018-11-04', '00:00', 'America/Sao_Paulo', '2018-11-04T03:00'],
    ['2018-02-18', '00:00', 'America/Sao_Paulo', '2018-02-18T03:00'],
    ['2018-02-17', '23:30', 'America/Sao_Paulo', '2018-02-18T01:30'],
  ];
  for (const [dia, hora, fuso, momento] of casos) {
    assert.equal(momentoDe(dia, hora, fuso).toISOString().slice(0, 16), momento, `${dia} ${hora}`);
  }
});

it('finds the next time that the clock shows an hour', () => {
  const agora = new Date('2030-03-01T22:30:00Z');
  // 22:30 UTC is 19:30 in São Paulo, so the given moment itself counts; one minute earlier has to
  // wait for the next day.
  assert.equal(naHora('19:30', agora).getTime(), agora.getTime());
  assert.equal(naHora('19:29', agora).toISOString(), '2030-03-02T22:29:00.000Z');
});

it('counts days and months as the calendar does', () => {
  assert.deepEqual([somarDias('2024-02-28', 2), somarDias('2025-01-01', -1)], ['2024-03-01', '2024-12-31']);
  // February 2024 has no 31st, so its last day is taken.
  assert.deepEqual([somarMeses('2024-03-31', -1), somarMeses('2024-12-15', 2)], ['2024-02-29', '2025-02-15']);
  assert.equal(diasEntre('2024-02-28', '2024-03-01'), 2);
  assert.equal(diaDaSemana('2030-03-01'), 6);
  assert.deepEqual([dataLegivel('1990-03-05'), dataLegivel('05-03')], ['05/03/1990', '05/03']);
});
