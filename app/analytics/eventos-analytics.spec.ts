/*
 * Checks how linhaAdicionada turns a cart line into an event, including prices stored as text and
 * quantities left out.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { novaLinha, type ProdutoPedido } from '../orders/record/produto-pedido';
import { linhaAdicionada } from './eventos-analytics';

it('describes a line with its choices; one sold by weight has no quantity', () => {
  const queijo = { id: 'p1', nome: 'Queijo', on: true, preco: 59.9 };
  const opcao = {
    id: 'o1',
    nome: 'Corte',
    qnt: 1,
    obrigatorio: true,
    item: { id: 'i1', nome: 'Fatiado', preco: '1,50' },
  };
  // The total is copied from valor, not computed: 0.3 × 59.90 = 17.97, plus 1.50 for the choice,
  // gives 19.47. The price '1,50' becomes 1.5, and the choice without qnt gets 0.
  const linha: ProdutoPedido = { ...novaLinha(), produto: queijo, peso: 0.3, valor: 19.47, opcoes: [opcao] };
  assert.deepEqual(linhaAdicionada(linha), {
    nome: 'Queijo',
    preco: 59.9,
    qnt: 0,
    total: 19.47,
    opcoes: [
      { nome: 'Corte', obrigatorio: 'Sim', sabor: 'Não', item: { nome: 'Fatiado', preco: 1.5, qnt: 0, detalhes: '' } },
    ],
  });
});
