/*
 * Checks how an expense is repeated: the numbering and trimming of descriptions, and the days on
 * which each frequency falls. The cases start at ends of months, where the day has to move.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { criarRecorrencia, diasSeguintes, type Frequencia } from './recorrencia';

it('numbers what follows the first expense', () => {
  // Two repetitions make three expenses in all, so the numbers run from 2/3 to 3/3. The spaces
  // around the description must go, and the 28th reached in February stays in March.
  const aluguel = { descricao: ' Aluguel ', valor: 1500, dataVencimento: '2025-01-31' };
  assert.deepEqual(criarRecorrencia(aluguel, { quantidade: 2, frequencia: 'mensal' }), [
    { descricao: 'Aluguel (2/3)', valor: 1500, dataVencimento: '2025-02-28' },
    { descricao: 'Aluguel (3/3)', valor: 1500, dataVencimento: '2025-03-28' },
  ]);
});

it('finds the days on which an expense comes again', () => {
  const casos: [dia: string, frequencia: Frequencia, seguintes: string[]][] = [
    ['2024-01-31', 'mensal', ['2024-02-29', '2024-03-29']],
    ['2024-12-31', 'bimestral', ['2025-02-28', '2025-04-28']],
    ['2024-11-30', 'trimestral', ['2025-02-28', '2025-05-28']],
    ['2024-08-31', 'semestral', ['2025-02-28', '2025-08-28']],
    ['2024-02-29', 'anual', ['2025-02-28', '2026-02-28']],
    ['2024-12-20', 'quinzenal', ['2025-01-04', '2025-01-19']],
    ['2025-02-22', 'semanal', ['2025-03-01', '2025-03-08']],
  ];
  for (const [dia, frequencia, seguintes] of casos) {
    // The frequency is the message of the assertion, so a failure tells which case broke.
    assert.deepEqual(diasSeguintes(dia, frequencia, 2), seguintes, frequencia);
  }
});
