/*
 * Checks the filter of the register and the suggestions against two customers; each case maps a
 * typed term to whom it must find.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { novoEndereco } from '../core/business-document/endereco';
import { filtrarClientes, sugerirClientes } from './procurar-clientes';

const joao = { nome: 'João Prado', celular: '(41) 99999-8888', email: 'joao@x.com', cpf: '529.982.247-25' };
const bia = { nome: 'Bia', celular: null, enderecos: [{ ...novoEndereco(), logradouro: 'Rua XV' }] };
const clientes = [joao, bia];

it('filters the register by name, phone or street', () => {
  // '999998' reaches across the hyphen in João's phone. '529' begins his CPF, which this filter
  // does not read.
  const casos = { joao: [joao], '999998': [joao], 'rua xv': [bia], '529': [] };
  for (const [termo, achados] of Object.entries(casos))
    assert.deepEqual(filtrarClientes(clientes, termo), achados, termo);
});

it('suggests customers from the third character on', () => {
  // 'pr' stops at the length check, while '---' passes it and still finds nobody.
  const casos = { pr: [], prado: [joao], '(41)99': [joao], 'x.com': [], '529': [], '---': [] };
  for (const [termo, achados] of Object.entries(casos))
    assert.deepEqual(sugerirClientes(clientes, termo), achados, termo);
  assert.deepEqual(sugerirClientes(clientes, '529.98', true), [joao]);
});
