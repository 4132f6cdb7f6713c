/*
 * Expects two calendar days to become the moments that bound them.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { diasDoFiltro } from './filtro-pedido';

it('covers whole days, from the first moment of the one to the last of the other', () => {
  const { dataInicial, dataFinal } = diasDoFiltro('2024-03-10', '2024-03-12');
  assert.equal(dataInicial.toISOString(), '2024-03-10T03:00:00.000Z');
  // Midnight is 03:00 in UTC here, so 12 March ends on the 13th.
  assert.equal(dataFinal.toISOString(), '2024-03-13T02:59:59.999Z');
});
