/*
 * Runs unirListas on lists written as short texts and compares the results, order included.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { unirListas } from './unir-listas';

interface Item {
  id: string;
  preco: number;
}

/** "a1 b2": the items and their prices. */
const lista = (texto: string): Item[] =>
  texto.split(' ').flatMap((item) => (item ? [{ id: item[0]!, preco: Number(item[1]) }] : []));

it('keeps what a person has done to a list, and what others have done to the rest', () => {
  // In the third case b stays out because the person removed it, though its price rose to 2
  // meanwhile; c goes because others removed it and he left it alone; d and e are one addition
  // from each side.
  const casos = [
    { lida: 'a1 b1', editada: 'b1 a1', guardada: 'a2 b1', junta: 'b1 a2' },
    { lida: 'a1 b1', editada: 'a3 b1', guardada: 'a2 b2', junta: 'a3 b2' },
    { lida: 'a1 b1 c1', editada: 'a1 c1 d1', guardada: 'a1 b2 e1', junta: 'a1 d1 e1' },
    { lida: 'a1', editada: 'a1 b1', guardada: 'a1 b1', junta: 'a1 b1' },
  ];
  for (const { lida, editada, guardada, junta } of casos) {
    assert.deepEqual(
      unirListas(lista(lida), lista(editada), lista(guardada), ({ id }) => id),
      lista(junta),
    );
  }
});
