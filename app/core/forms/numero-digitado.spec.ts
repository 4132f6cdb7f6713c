import assert from 'node:assert/strict';
import { it } from 'node:test';
import { lerNumero } from './numero-digitado';

it('reads a pasted number, or refuses it, but never takes it for another one', () => {
  // A case without a third entry expects undefined. '1.234' is 1234 in a field with two decimals,
  // but is refused with three, where it could also mean 1.234.
  const casos: [texto: string, casas: number, lido?: number][] = [
    ['R$ 1.234,56', 2, 1234.56],
    ['1.234', 2, 1234],
    ['12,5 %', 2, 12.5],
    ['12.50', 2, 12.5],
    ['0.500', 3, 0.5],
    ['50', 2, 50],
    ['1.234', 3],
    ['12,345', 2],
    ['1,234.56', 2],
    ['1.5', 0],
    ['-5', 2],
    ['abc', 2],
  ];
  for (const [texto, casas, lido] of casos) assert.equal(lerNumero(texto, casas), lido, `${texto} (${casas})`);
});
