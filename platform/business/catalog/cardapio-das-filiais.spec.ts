/*
 * Runs the copying of a menu from head office to branch against a started test platform. Two shops
 * are set up once, `centro` with `matriz` and `norte` without it, and Ana manages both. Each test
 * writes as Ana through the server, then reads the stored records straight from the documents. The
 * tests share one database, so each works with ids of its own.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { addManager } from '../../test/people';
import { TestPlatform } from '../../test/test-platform';

let server: TestPlatform;

before(async () => {
  server = await TestPlatform.start();
  const { documents } = server.platform;
  documents.set('locais/centro', { id: 'centro', matriz: true, config: { mesmoCardapioFiliais: true } });
  documents.set('locais/norte', { id: 'norte', matriz: false, config: { mesmoCardapioFiliais: true } });
  for (const local of ['centro', 'norte']) addManager(server, local, 'ana');
});

after(() => server.stop());

const gravar = (caminho: string, dados: object) => server.set('ana', `locais/${caminho}`, { ...dados });
const ler = (caminho: string) => server.platform.documents.get(`locais/${caminho}`);

test('the branches have the menu of the head office, and say themselves what there is today', async () => {
  const pizza = { nome: 'Pizza', preco: '40,00', on: true, categoria: { id: 'pizzas' } };
  await gravar('centro/categorias/pizzas', { descricao: 'Pizzas', status: 'Ativado' });
  await gravar('centro/produtos/pizza', pizza);
  assert.partialDeepStrictEqual(ler('norte/produtos/pizza'), pizza);

  await server.update('ana', 'locais/norte/produtos/pizza', { on: false, desativado: 'permanente' });
  await server.update('ana', 'locais/centro/produtos/pizza', { preco: '45,00' });
  // The price comes from the head office, while `on` is one of the fields that `copiar` takes from
  // the branch's own record, so the pizza stays off in `norte`.
  assert.partialDeepStrictEqual(ler('norte/produtos/pizza'), { preco: '45,00', on: false });
  assert.partialDeepStrictEqual(ler('centro/produtos/pizza'), { preco: '45,00', on: true });

  // Nor does a branch make itself the head office.
  await server.update('ana', 'locais/norte', { matriz: true });
  await gravar('norte/produtos/calzone', { nome: 'Calzone', on: true, categoria: { id: 'pizzas' } });
  assert.equal(ler('centro/produtos/calzone'), undefined);
  await server.remove('ana', 'locais/centro/produtos/pizza');
  await server.remove('ana', 'locais/centro/categorias/pizzas');
  assert.equal(ler('norte/produtos/pizza'), undefined);
  // The category outlives its removal at the head office because the calzone, which only the
  // branch has, still names `pizzas`.
  assert.ok(ler('norte/categorias/pizzas'));
});

test('what the head office puts on sale is on sale in the branches, until one of them switches it off itself', async () => {
  const status = () => ler('norte/categorias/vinhos')?.['status'];
  await gravar('centro/categorias/vinhos', { descricao: 'Vinhos', status: 'Desativado' });
  const ligar = (local: string, novo: string) =>
    server.update('ana', `locais/${local}/categorias/vinhos`, { status: novo });
  await ligar('centro', 'Ativado');
  assert.equal(status(), 'Ativado');
  // This switch by a client leaves a mark in memory. When the head office goes off and on again
  // below, the mark keeps `status` among the branch's own fields, whereas at the first `Ativado`
  // there was none and the status was copied.
  await ligar('norte', 'Desativado');
  await ligar('centro', 'Desativado');
  await ligar('centro', 'Ativado');
  assert.equal(status(), 'Desativado');
});

test('a dish that a branch alone has keeps its price, whatever the head office enters under its id', async () => {
  await gravar('norte/produtos/picanha', { nome: 'Picanha', preco: '80,00', on: true });
  // For the head office this dish is new, so there is no `before`, and a record already stands at
  // the branch's path. Such a record is passed over whole, not merged.
  await gravar('centro/produtos/picanha', { nome: 'Picanha', preco: '8,00', on: true });
  assert.equal(ler('norte/produtos/picanha')!['preco'], '80,00');
});
