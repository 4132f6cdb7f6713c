/*
 * Checks the shortage messages against limits written by hand, one map at a time, so that products
 * and option items are tested apart from each other.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { produto } from '../../../catalog/choices/cardapio-de-exemplo';
import { semLimites } from '../../../stock/limites-de-estoque';
import type { ProdutoPedido } from '../../record/produto-pedido';
import { faltaNoPedido } from './falta-no-pedido';

const molho = { id: 'g', nome: 'Molhos', qnt: 1, obrigatorio: false, item: { id: 'molho', nome: 'Molho', preco: 0 } };
const linha = (outros: Partial<ProdutoPedido>): ProdutoPedido => ({
  id: null,
  valor: 0,
  opcoes: [],
  ps: [],
  produto: { ...produto({ id: 'carne', nome: 'Carne' }), preco: 1 },
  ...outros,
});

it('names what the order takes too much of: a product by line, an option item over all lines', () => {
  const carne = { ...semLimites, produtos: new Map([['carne', 2]]) };
  assert.deepEqual(faltaNoPedido([linha({ peso: 2.5 })], carne), ['Carne tem apenas 2 disponível para venda.']);
  // Together the lines take 4 of 2, yet nothing is reported, because each line is compared alone
  // and 2 is not more than 2.
  assert.deepEqual(faltaNoPedido([linha({ qnt: 2 }), linha({ qnt: 2 })], carne), []);
  const molhos = { ...semLimites, itens: new Map([['molho', 2]]) };
  const comMolho = linha({ qnt: 1, opcoes: [molho] });
  // Option items add up over the lines: two lines need 2 of 2 and pass, and the third brings the
  // demand to 3.
  assert.deepEqual(faltaNoPedido([comMolho, comMolho], molhos), []);
  assert.equal(faltaNoPedido([comMolho, comMolho, comMolho], molhos)[0], 'Molho tem apenas 2 disponível para venda.');
});
