/*
 * Runs colocarGrupo over a table of cases: a given place, no place, a move and a removal, each
 * written as short strings.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import type { OpcaoProduto } from '../../produto';
import { colocarGrupo } from './copia-do-grupo';

it('puts a group at its place among those of a product, and takes it out', () => {
  // Each letter is an id: 'agb' stands for three groups, and 'xy' for two items of a group.
  const grupo = (id: string, itens = 'xy') =>
    ({ id, itens: Array.from(itens).map((item) => ({ id: item })) }) as unknown as OpcaoProduto;
  // Places count without the moved group: from 'gab' to place 3, g is taken out first and then
  // lands behind b.
  const casos: { antes: string; itens: string; posicao?: number; depois: string }[] = [
    { antes: 'ab', itens: 'y', posicao: 1, depois: 'g:y a b' },
    { antes: 'ab', itens: 'xy', posicao: 3, depois: 'a b g:xy' },
    { antes: 'ab', itens: 'x', depois: 'a b g:x' },
    { antes: 'agb', itens: 'x', depois: 'a g:x b' },
    { antes: 'gab', itens: 'x', posicao: 3, depois: 'a b g:x' },
    { antes: 'agb', itens: '', depois: 'a b' },
  ];
  for (const { antes, itens, posicao, depois } of casos) {
    const opcoes = colocarGrupo(
      Array.from(antes).map((id) => grupo(id)),
      grupo('g'),
      Array.from(itens),
      posicao,
    );
    const texto = opcoes.map(
      (opcao) => opcao.id + (opcao.id === 'g' ? `:${opcao.itens!.map(({ id }) => id).join('')}` : ''),
    );
    assert.equal(texto.join(' '), depois);
    // After a move or a removal, `ordem` runs from 0 without gaps.
    assert.deepEqual(
      opcoes.map(({ ordem }) => ordem),
      [...opcoes.keys()],
    );
  }
});
