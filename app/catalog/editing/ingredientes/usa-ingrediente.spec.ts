/*
 * Checks, with one ingredient and several products, when usaIngrediente counts it as used.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import type { ItemIngrediente } from '../../ingrediente';
import type { Produto } from '../../produto';
import { usaIngrediente } from './usa-ingrediente';

it('keeps an ingredient only for products that list it', () => {
  const comQueijo: ItemIngrediente[] = [
    { ingrediente: { id: 'queijo', nome: 'Queijo', preco: '3,00' }, qnt: 1, default: 1 },
  ];
  // As older apps have stored what has none.
  const vazio = JSON.parse('{ "ingredientes": null, "adicionais": null }') as Partial<Produto>;
  // The flags outweigh the lists: with aceitaIngredientes off, a listed ingredient does not count,
  // and among the extras it counts only if both flags are on. The last row has both flags on but
  // null lists, which must give false and not throw.
  const casos: [Partial<Produto>, boolean][] = [
    [{ aceitaIngredientes: true, ingredientes: comQueijo }, true],
    [{ aceitaIngredientes: false, ingredientes: comQueijo }, false],
    [{ aceitaIngredientes: true, aceitaAdicionais: true, adicionais: comQueijo }, true],
    [{ aceitaIngredientes: true, aceitaAdicionais: false, adicionais: comQueijo }, false],
    [{ aceitaIngredientes: true, aceitaAdicionais: true, ...vazio }, false],
  ];
  for (const [produto, esperado] of casos) assert.equal(usaIngrediente(produto, 'queijo'), esperado);
});
