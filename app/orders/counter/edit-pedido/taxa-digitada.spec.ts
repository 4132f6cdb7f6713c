/*
 * Checks how typed text and a stored number become the text of the charge field, in reais or as a
 * percentage.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { exibirValor, taxaDigitada } from './taxa-digitada';

it('writes a service charge while it is typed', () => {
  // The last two digits are cents: '0.050' drops its leading zero, leaves 050 and reads 0.50.
  const reais = { '0.005': '0.05', '0.050': '0.50', '0.500': '5.00', '12.345': '123.45', '': '0.00' };
  for (const [digitado, texto] of Object.entries(reais)) assert.equal(taxaDigitada(digitado, true), texto, digitado);
  const porcentagens = { '10,5': '10.5', '05': '5', '0,5': '0.5', '1,2,3': '1.2', abc: '', '0': '', '10,': '10.' };
  for (const [digitado, texto] of Object.entries(porcentagens)) {
    assert.equal(taxaDigitada(digitado, false), texto, digitado);
  }
  assert.deepEqual([exibirValor(5, true), exibirValor(0, false), exibirValor(7.5, false)], ['5.00', '', '7.5']);
});
