/*
 * Drives `Lista` and `Marcacao` through plain signals and functions in place of a service, and
 * reads their computed state after each change. The steps within a test build on each other, so
 * their order matters.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { signal } from '@angular/core';
import { Lista } from './lista';
import { Marcacao } from './marcacao';
import { procurarPor } from './procurar-por';

const cores = ['azul', 'verde', 'vermelho'].map((id) => ({ id }));

it('tells a list that is loading from one that is empty and a search that finds nothing', () => {
  const itens = signal<typeof cores | undefined>(undefined);
  const lista = new Lista(
    itens,
    procurarPor(({ id }) => [id]),
  );
  assert.equal(lista.situacao(), 'carregando');
  itens.set([]);
  assert.equal(lista.situacao(), 'vazia');
  itens.set(cores);
  lista.busca.set('ver');
  // 'ver' is found in both 'verde' and 'vermelho'.
  assert.deepEqual([lista.situacao(), lista.visiveis().length], ['cheia', 2]);
  lista.busca.set('preto');
  assert.equal(lista.situacao(), 'nada encontrado');
});

it('leads to an item that a search or a later page hides', () => {
  const itens = Array.from({ length: 30 }, (_, id) => ({ id: `${id}` }));
  const lista = new Lista(
    () => itens,
    procurarPor(({ id }) => [id]),
  );
  lista.busca.set('3');
  // The search for '3' hides '25', so `mostrar` clears it first and then adds pages until the item
  // is visible.
  lista.mostrar(({ id }) => id === '25');
  assert.equal(lista.visiveis()[25]?.id, '25');
  // An item that is nowhere must return early, or the loop that adds pages would never end.
  lista.mostrar(({ id }) => id === 'nenhum');
});

it('keeps the ticks when the records change, and ticks all or none', () => {
  const itens = signal(cores);
  const marcacao = new Marcacao(itens);
  marcacao.alternarTodos();
  assert.ok(marcacao.todos());
  marcacao.alternar(cores[1]!);
  // New objects in reverse order: ticks go by id, and `marcados` follows the list.
  itens.set(cores.map((cor) => ({ ...cor })).toReversed());
  assert.deepEqual(marcacao.marcados(), [{ id: 'vermelho' }, { id: 'azul' }]);
  // With two of three ticked, the first call ticks all and the second none.
  marcacao.alternarTodos();
  marcacao.alternarTodos();
  assert.deepEqual(marcacao.marcados(), []);
});
