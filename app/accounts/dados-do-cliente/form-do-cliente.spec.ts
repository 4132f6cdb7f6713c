// The form library is compiled when it is loaded.
import '@angular/compiler';
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { novaConfigLocal, type ConfigLocal } from '../../core/business-document/config-local';
import { conferirForm, criarFormDoCliente, dadosDoForm, menorDeIdade, recusaDoDocumento } from './form-do-cliente';

const rui = { nome: 'Rui Lima', celular: '(41) 99999-8888' };

/**
 * Lays the given settings over the defaults and the given values over rui's, so a case names just
 * what differs. Validity is taken from conferirForm, because the full-name check is made there and
 * not by the form's validators.
 */
function preencher(valores: object, config: Partial<ConfigLocal> = {}) {
  const form = criarFormDoCliente(() => ({ ...novaConfigLocal(), ...config }));
  form.patchValue({ ...rui, ...valores });
  return { form, valido: conferirForm(form) };
}

it('asks for what the business wants to know, and for the tax number only where its field is shown', () => {
  assert.ok(preencher({}).valido);
  assert.ok(preencher({}, { cpfObrigatorio: true }).valido);
  assert.ok(!preencher({}, { cpfObrigatorio: true, exibeCpfCadastro: true }).valido);
  assert.ok(!preencher({}, { venderParaMaior: true }).valido);
  assert.ok(!preencher({ celular: '(41) 9999-888' }).valido);
  // Five characters pass the minimum of four, so this name fails for want of a full surname alone.
  const { form, valido } = preencher({ nome: 'Ana B' });
  assert.ok(!valido);
  assert.deepEqual(form.controls.nome.errors, { invalid: true });
});

// The month index 2 is March: whoever was born on 5 March 2009 turns 18 on that very day and may
// buy, while one day later makes a minor. The wrong CPF differs from a valid one in its last check
// digit.
it('tells minors and wrong tax numbers', () => {
  const adultos = { ...novaConfigLocal(), venderParaMaior: true };
  const hoje = new Date(2027, 2, 5);
  assert.ok(!menorDeIdade({ dataNascimento: '2009-03-05' }, adultos, hoje));
  assert.ok(menorDeIdade({ dataNascimento: '2009-03-06' }, adultos, hoje));
  assert.equal(recusaDoDocumento({ cpfCnpj: '529.982.247-24' }, adultos), 'Digite um CPF válido.');
  assert.equal(recusaDoDocumento({ cpfCnpj: '' }, adultos), undefined);
});

// Lengths count the punctuation: 14 characters make a CPF, 18 a CNPJ. Without a number neither key
// exists in the result.
it('tells a CPF from a CNPJ by its length', () => {
  const documento = (cpfCnpj: string | null) => {
    const { cpf, cnpj } = dadosDoForm({ ...rui, cpfCnpj });
    return [cpf, cnpj];
  };
  assert.deepEqual(documento('529.982.247-25'), ['529.982.247-25', undefined]);
  assert.deepEqual(documento('11.222.333/0001-81'), [undefined, '11.222.333/0001-81']);
  assert.deepEqual(Object.keys(dadosDoForm(rui)), ['nome', 'celular', 'dataNascimento', 'dataAniversario']);
});
