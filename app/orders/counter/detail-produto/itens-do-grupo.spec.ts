/*
 * Feeds groups of choices to itensDoGrupo and compares the text and price of each entry, joined
 * into one string.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import type { OpcaoPedido } from '../../record/produto-pedido';
import { itensDoGrupo } from './itens-do-grupo';

it('tells what one unit was made with, and what is free', () => {
  // The formatted price can hold a no-break space, which is replaced so that plain literals match;
  // trim drops the blank left by an empty valor.
  const textos = (grupo: Partial<OpcaoPedido>) =>
    itensDoGrupo({ id: 'g', nome: 'Grupo', qnt: 1, obrigatorio: false, ...grupo }).map(({ texto, valor }) =>
      `${texto} ${valor}`.trim().replace(/\u00a0/g, ' '),
    );
  const item = (nome: string, preco: string | number, qnt?: number) => ({ id: nome, nome, preco, ...(qnt && { qnt }) });
  assert.deepEqual(textos({ qnt: 3, itens: [item('Bacon', 4, 2), item('Cebola', 0)] }), [
    '(2) Bacon + R$ 8,00',
    'Cebola grátis',
  ]);
  assert.deepEqual(textos({ item: item('Cheddar', '3,50') }), ['Cheddar + R$ 3,50']);
  assert.deepEqual(textos({ item: item('Calabresa', '58,00'), sabor: true }), ['Calabresa']);
  assert.deepEqual(textos({}), []);
});
