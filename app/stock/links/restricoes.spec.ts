/*
 * Checks which products and option groups a link may still be restricted to, and how a restriction
 * is tidied when the menu has changed. A restriction is a pair of product and group, either of
 * which may be null, and em builds one.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { limparRestricao, opcoesPossiveis, produtosPossiveis, type Restricao } from './restricoes';

const grupo = (id: string) => ({ id, nome: id, obrigatorio: false, qnt: 1, qntMin: 0 });
const cardapio = {
  produtos: [
    { id: 'broto', nome: 'Broto', opcoes: [grupo('sabores')] },
    { id: 'grande', nome: 'Grande', opcoes: [grupo('sabores'), grupo('borda')] },
    { id: 'suco', nome: 'Suco' },
  ],
  opcoes: [grupo('sabores'), grupo('borda')],
};
const em = (produtoId: string | null, opcaoId: string | null = null): Restricao => ({ produtoId, opcaoId });
const ids = (registros: { id: string }[]) => registros.map(({ id }) => id);

it('offers a link only the places that no other one holds for', () => {
  assert.deepEqual(ids(produtosPossiveis(em(null), [em('broto')], cardapio)), ['grande', 'suco']);
  // With the group borda already set, choosing broto gives another pair than broto alone, so the
  // other link does not stand in the way.
  assert.deepEqual(ids(produtosPossiveis(em(null, 'borda'), [em('broto')], cardapio)), ['broto', 'grande', 'suco']);
  assert.deepEqual(ids(opcoesPossiveis(em(null), [em(null, 'borda')], cardapio)), ['sabores']);
  assert.deepEqual(ids(opcoesPossiveis(em('broto'), [em(null, 'sabores')], cardapio)), ['sabores']);
  // Suco has no option groups, so there is none to offer.
  assert.deepEqual(ids(opcoesPossiveis(em('suco'), [], cardapio)), []);
});

it('drops what no longer fits together, and keeps a link to its product while there are others', () => {
  // Each pair holds a restriction before and after tidying. Broto has no borda, so only the
  // product stays; a deleted product gives way to a group that still exists.
  const casos: [Restricao, Restricao][] = [
    [em('grande', 'borda'), em('grande', 'borda')],
    [em('broto', 'borda'), em('broto')],
    [em('excluido', 'borda'), em(null, 'borda')],
    [em('excluido'), em('excluido')],
    [em(null, 'excluida'), em(null)],
    [em(null), em(null)],
  ];
  for (const [antes, depois] of casos) assert.deepEqual(limparRestricao(antes, [], cardapio), depois);
  assert.deepEqual(limparRestricao(em('excluido'), [], { ...cardapio, produtos: [] }), em(null));
});
