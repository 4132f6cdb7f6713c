/*
 * Checks the arithmetic of named periods at the edges of weeks, months and years, and then the
 * moments that bound a period. The days are written out, so nothing here depends on the current
 * date.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { limitesDe, periodoDe, type NomeDoPeriodo } from './periodos';

it('takes whole weeks, months and years, also at their edges', () => {
  const casos: [nome: NomeDoPeriodo, hoje: string, inicio: string, termino: string][] = [
    ['ontem', '2025-01-01', '2024-12-31', '2024-12-31'],
    // A Sunday, and the Saturday before it.
    ['semanaAtual', '2024-03-31', '2024-03-31', '2024-04-06'],
    ['semanaAtual', '2024-03-30', '2024-03-24', '2024-03-30'],
    ['mesAtual', '2024-01-31', '2024-01-01', '2024-01-31'],
    ['mesAtual', '2024-12-15', '2024-12-01', '2024-12-31'],
    ['mesPassado', '2024-03-31', '2024-02-01', '2024-02-29'],
    ['mesPassado', '2024-01-15', '2023-12-01', '2023-12-31'],
    ['anoAtual', '2024-06-01', '2024-01-01', '2024-12-31'],
    ['anoAnterior', '2024-02-29', '2023-01-01', '2023-12-31'],
  ];
  for (const [nome, hoje, inicio, termino] of casos) {
    assert.deepEqual(periodoDe(nome, hoje), { inicio, termino }, `${nome} ${hoje}`);
  }
});

it('runs from the first moment of a period to its last', () => {
  const { inicio, termino } = limitesDe({ inicio: '2024-03-10', termino: '2024-03-12' });
  // Midnight of the business is 03:00 UTC. The last day counts whole, so 12 March ends one
  // millisecond before 03:00 UTC on the 13th.
  assert.equal(inicio.toISOString(), '2024-03-10T03:00:00.000Z');
  assert.equal(termino.toISOString(), '2024-03-13T02:59:59.999Z');
});
