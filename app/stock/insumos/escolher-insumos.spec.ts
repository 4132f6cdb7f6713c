import assert from 'node:assert/strict';
import { it } from 'node:test';
import { proximoCodigo } from '../codigo-insumo';
import { perguntaDoConsumo } from '../pergunta-do-consumo';
import type { Insumo, UnidadeMedida } from '../insumo';
import { textoQuantidade } from '../quantidade-estoque';
import { escolherInsumos, semFiltros, type CampoOrdenavel } from './escolher-insumos';

const insumos = [
  { codigo: '00001', nome: 'Óleo', quantidade: 10, unidadeMedida: 'Litro' },
  { codigo: '00012', nome: 'Açúcar Cristal', quantidade: 9, unidadeMedida: 'Quilograma' },
  { codigo: '01200', nome: 'azeite', quantidade: -2.5, unidadeMedida: 'Litro' },
] as Insumo[];

it('shows the rows that pass every filter, in the chosen order', () => {
  const nomes = (filtros: object, campo?: CampoOrdenavel, ordem: 'asc' | 'desc' = 'asc') =>
    escolherInsumos(insumos, { ...semFiltros, ...filtros }, campo && { campo, ordem }).map(({ nome }) => nome);
  assert.deepEqual(nomes({ nome: 'acucar' }), ['Açúcar Cristal']);
  assert.deepEqual(nomes({ codigo: '12' }), ['Açúcar Cristal', 'azeite']);
  assert.deepEqual(nomes({ codigo: '12', unidadeMedida: 'Litro' }), ['azeite']);
  assert.deepEqual(nomes({ unidadeMedida: 'Litro' }, 'quantidade'), ['azeite', 'Óleo']);
  assert.deepEqual(nomes({}, 'nome', 'desc'), ['Óleo', 'azeite', 'Açúcar Cristal']);
});

it('writes a quantity in the unit in which it is stored', () => {
  const casos: [number | undefined, UnidadeMedida, string][] = [
    [2.5, 'Quilograma', '2,500'],
    [2.5, 'Unidade', '3'],
    [-0.75, 'Litro', '-0,750'],
    [0.0004, 'Litro', '0,000'],
    [undefined, 'Unidade', '0'],
  ];
  for (const [valor, unidade, texto] of casos) assert.equal(textoQuantidade(valor, unidade), texto);
});

it('proposes the code after the highest one', () => {
  assert.equal(proximoCodigo([]), '00001');
  assert.equal(proximoCodigo(['00007', '00012', '00003']), '00013');
  assert.equal(proximoCodigo(['99999']), '10000');
});

it('asks how much is sold with one only where it is counted otherwise', () => {
  assert.equal(perguntaDoConsumo('produto', 'Quilograma', 'Quilograma'), undefined);
  assert.equal(perguntaDoConsumo('produto', 'Quilograma', 'Litro'), 'Quantas unidade do insumo este produto consume');
  const emLitros = '1 unidade do item equivale a quantos litros do insumo';
  assert.equal(perguntaDoConsumo('item', 'Unidade', 'Litro'), emLitros);
});
