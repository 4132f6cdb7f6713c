/*
 * Checks when a stored card may be used for payment, and how card number, expiry, printed name and
 * document number are shaped while they are typed.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { formatarCpfCnpj } from '../core/forms/cpf-cnpj';
import { cartaoUtilizavel, type TipoCartao } from './cartao';
import { agruparNumero, nomeNoCartao, separarVencimento } from './edit-cartao/digitar-cartao';

it('can be used while the acquirer that holds it still serves its kind', () => {
  const local = { adquirentesAtivas: { credito: 'a', debito: 'b' } };
  const cartao = (tipo: TipoCartao, adquirenteId: string) => cartaoUtilizavel({ tipo, adquirenteId }, local);
  // 'b' is active, but for debit, so it does not serve a credit card. The voucher looks for an
  // `alelo` acquirer, and none is set.
  assert.deepEqual(
    [cartao('CREDITO', 'a'), cartao('CREDITO', 'b'), cartao('DEBITO', 'b'), cartao('VOUCHER', 'a')],
    [true, false, true, false],
  );
  assert.equal(cartaoUtilizavel({ tipo: 'CREDITO', adquirenteId: 'a' }, {}), false);
});

it('is typed in the groups of its print', () => {
  // The number starting with 37 is grouped 4-6-5, the others in fours, and an unfinished number
  // keeps its short last group.
  const numeros = ['41111', '378282246310005', '4111111111111234', '36111111111111'].map(agruparNumero);
  assert.deepEqual(numeros, ['4111 1', '3782 822463 10005', '4111 1111 1111 1234', '3611 1111 1111 11']);
  // The slash appears with the fourth digit, and a date that already has it stays as it is.
  assert.deepEqual(['12', '122', '1227', '12/27'].map(separarVencimento), ['12', '122', '12/27', '12/27']);
  assert.equal(nomeNoCartao('João d’Ávila-3'), 'JOAO DAVILA');
  assert.deepEqual(['52998224725', '11222333000181', '123', undefined].map(formatarCpfCnpj), [
    '529.982.247-25',
    '11.222.333/0001-81',
    '123',
    '',
  ]);
});
