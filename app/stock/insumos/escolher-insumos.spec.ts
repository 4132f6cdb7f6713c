/*
 * Checks escolherInsumos on three rows: first the filters alone and together, then sorting by a
 * number and by text. Each case starts from semFiltros, so it names only the filters that it is
 * about.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import type { Insumo } from '../insumo';
import { escolherInsumos, semFiltros } from './escolher-insumos';

const insumos = [
  { codigo: '00001', nome: 'Óleo', quantidade: 10, unidadeMedida: 'Litro' },
  { codigo: '00012', nome: 'Açúcar Cristal', quantidade: 9, unidadeMedida: 'Quilograma' },
  { codigo: '01200', nome: 'azeite', quantidade: -2.5, unidadeMedida: 'Litro' },
] as Insumo[];

it('shows the rows that pass every filter, in the chosen order', () => {
  const nomes = (filtros: object, campo?: string, ordem: 'asc' | 'desc' = 'asc') =>
    escolherInsumos(insumos, { ...semFiltros, ...filtros }, campo ? { campo, ordem } : undefined).map(
      ({ nome }) => nome,
    );
  assert.deepEqual(nomes({ nome: 'acucar' }), ['Açúcar Cristal']);
  // The code is searched anywhere within it, so 12 is found in both 00012 and 01200.
  assert.deepEqual(nomes({ codigo: '12' }), ['Açúcar Cristal', 'azeite']);
  assert.deepEqual(nomes({ codigo: '12', unidadeMedida: 'Litro' }), ['azeite']);
  // Numbers sort by value, so -2.5 comes before 10.
  assert.deepEqual(nomes({ unidadeMedida: 'Litro' }, 'quantidade'), ['azeite', 'Óleo']);
  assert.deepEqual(nomes({}, 'nome', 'desc'), ['Óleo', 'azeite', 'Açúcar Cristal']);
});
