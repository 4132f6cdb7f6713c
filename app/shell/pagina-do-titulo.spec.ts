/*
 * Checks how a screen's title is matched to a menu page, and when the page before is kept.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { paginaDoTitulo } from './pagina-do-titulo';

it('finds the most particular page that the title names, and else keeps the one before', () => {
  assert.equal(paginaDoTitulo(' Categorias de Insumo '), 'Categorias de Insumo');
  assert.equal(paginaDoTitulo('Categorias'), 'Categorias');
  assert.equal(paginaDoTitulo('Editar produtos'), 'Produtos');
  // "config." is caught before the titles are searched, so the name "Pedidos" in it does not
  // count.
  assert.equal(paginaDoTitulo('Config. Pedidos', 'Clientes'), 'Clientes');
  assert.equal(paginaDoTitulo('Ana Ribeiro', 'Equipe'), 'Equipe');
  assert.equal(paginaDoTitulo('Relatório - Clientes', 'Relatórios'), 'Relatórios');
  assert.equal(paginaDoTitulo('Pedidos Pendentes', 'Vendas a Prazo'), 'Vendas a Prazo');
});
