import assert from 'node:assert/strict';
import { it } from 'node:test';
import { novoEndereco } from '../core/business-document/endereco';
import { filtrarClientes, sugerirClientes } from './procurar-clientes';

const joao = { nome: 'João Prado', celular: '(41) 99999-8888', email: 'joao@x.com', cpf: '529.982.247-25' };
const bia = { nome: 'Bia', celular: null, enderecos: [{ ...novoEndereco(), logradouro: 'Rua XV' }] };
const clientes = [joao, bia];

it('filters the register by name, phone or street as they are written', () => {
  const casos = { PRADO: [joao], joao: [], '99999': [joao], '999998': [], 'rua xv': [bia], '': clientes };
  for (const [termo, achados] of Object.entries(casos))
    assert.deepEqual(filtrarClientes(clientes, termo), achados, termo);
});

it('suggests customers while one is typed in, whatever the mask puts between the digits', () => {
  const casos = { pr: [], prado: [joao], '(41) 9999': [joao], '(41)99': [], 'x.com': [], '529': [], '---': clientes };
  for (const [termo, achados] of Object.entries(casos))
    assert.deepEqual(sugerirClientes(clientes, termo), achados, termo);
  assert.deepEqual(sugerirClientes(clientes, '529.98', true), [joao]);
});
