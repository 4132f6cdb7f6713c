/*
 * Checks the way from a stored customer to the fields of the editor and back, with phone and tax
 * numbers in several spellings.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { dadosDigitados, emCampos } from './dados-digitados';

it('shows numbers with their punctuation, however they are stored', () => {
  const { celular, documento } = emCampos({ celular: '41999998888', cpf: '52998224725' });
  assert.deepEqual([celular, documento], ['(41) 99999-8888', '529.982.247-25']);
  assert.equal(emCampos({ celular: '+5541999998888' }).celular, '(41) 99999-8888');
  assert.equal(emCampos({ cnpj: '11.222.333/0001-81' }).documento, '11.222.333/0001-81');
});

// An emptied `documento` leaves both `cpf` and `cnpj` out of the result. The strict `deepEqual`
// would also notice a key that is there with null.
it('stores a CPF in place of a CNPJ, and keeps the number that was emptied', () => {
  assert.deepEqual(dadosDigitados({ documento: '529.982.247-25' }), { cpf: '52998224725', cnpj: null });
  assert.deepEqual(dadosDigitados({ documento: '11.222.333/0001-81' }), { cnpj: '11222333000181', cpf: null });
  assert.deepEqual(dadosDigitados({ documento: '', inscricaoEstadual: '123.45' }), { inscricaoEstadual: '12345' });
});
