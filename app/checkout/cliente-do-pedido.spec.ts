/*
 * Checks which document an order's customer gets, from his account or from an earlier copy.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { clienteDoPedido } from './cliente-do-pedido';

it("prints the customer's own document on the receipt, unless he typed another one or none", () => {
  const cnpj = '11.222.333/0001-81';
  const cpf = '529.982.247-25';
  assert.equal(clienteDoPedido('maria', { cpf }).cpfCnpj, cpf);
  assert.equal(clienteDoPedido('maria', { cpf }, { cpfCnpj: cnpj }).cpfCnpj, cnpj);
  assert.equal(clienteDoPedido('maria', { cpf: '111.111.111-11', cnpj }).cpfCnpj, cnpj);
  // The stored `false` is what tells a declined document from a missing one: without it, `null`
  // would bring the account's CPF back.
  assert.equal(clienteDoPedido('maria', { cpf }, { cpfCnpj: null, cpfCnpjDaConta: false }).cpfCnpj, null);
  // She has corrected it in her account since.
  assert.equal(clienteDoPedido('maria', { cnpj }, clienteDoPedido('maria', { cpf })).cpfCnpj, cnpj);
});
