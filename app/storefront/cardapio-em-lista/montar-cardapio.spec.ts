/*
 * Checks how a flat list of products becomes the sections of a menu, and how those are then cut
 * short or parted for drawing. The cases share three categories and four products, and most
 * compare sections as short lines of text: the name of the section, then those of its products.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import type { Categoria } from '../../catalog/categoria';
import type { ProdutoExibido } from '../../catalog/preparar-para-exibir';
import { emPartes, montarCardapio, primeirosProdutos, type Secao } from './montar-cardapio';

const categorias = ['Pizzas', 'Sucos', 'Doces'].map((id) => ({ id, descricao: id }) as Categoria);
const produto = (nome: string, categoria: string, campos: Partial<ProdutoExibido> = {}) =>
  ({ id: nome, nome, categoria: { id: categoria }, preco: 10, ...campos }) as ProdutoExibido;
const resumo = (secoes: Secao[]) =>
  secoes.map(({ descricao, produtos }) => [descricao, ...produtos.map(({ nome }) => nome)].join(' '));

/**
 * Uva stands before Caju so that the sorting by name shows. Perdido belongs to a category that is
 * not in `categorias`, so no section takes it.
 */
const produtos = [
  produto('Uva', 'Sucos'),
  produto('Caju', 'Sucos', { destaque: true }),
  produto('Grande', 'Pizzas', { destaque: true, podeRepetirDestaque: true }),
  produto('Perdido', 'Inativa'),
];

it('puts highlights first, and repeats in a category only those that may', () => {
  assert.deepEqual(resumo(montarCardapio(categorias, produtos, 'Mais pedidos')), [
    'Mais pedidos',
    'Pizzas Grande',
    'Sucos Uva',
  ]);
});

it('lists highlighted products like all others when the business highlights none', () => {
  assert.deepEqual(resumo(montarCardapio(categorias, produtos)), ['Pizzas Grande', 'Sucos Caju Uva']);
});

// None may repeat here, so the first pass leaves no section and the menu is built again without
// highlights. Hence no line for 'Destaques'.
it('shows a menu in which every product is highlighted', () => {
  const destacados = produtos.map((cada) => ({ ...cada, destaque: true, podeRepetirDestaque: false }));
  assert.deepEqual(resumo(montarCardapio(categorias, destacados, 'Destaques')), ['Pizzas Grande', 'Sucos Caju Uva']);
});

it('has nothing to highlight in a menu without a category', () => {
  assert.deepEqual(montarCardapio([], produtos, 'Destaques'), []);
});

it('begins a long menu with its first products', () => {
  const secoes = montarCardapio(categorias, produtos);
  // Pizzas uses up one of the two, so Sucos is cut to its first product.
  assert.deepEqual(resumo(primeirosProdutos(secoes, 2)), ['Pizzas Grande', 'Sucos Caju']);
  assert.deepEqual(primeirosProdutos(secoes, 3), secoes);
});

it('parts a long section without losing a product', () => {
  const partes = emPartes(produtos, 3);
  assert.deepEqual(
    partes.map((parte) => parte.map(({ nome }) => nome)),
    [['Uva', 'Caju', 'Grande'], ['Perdido']],
  );
});
