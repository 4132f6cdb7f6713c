/*
 * Tests a Store on a real database in a temporary directory, mostly by how many documents a query
 * has to look at. The tests share one store and its 3000 orders, and those that need other data
 * write it into collections of their own. Several ask the same query twice: the first time it
 * reads many documents, and afterwards, once an index has appeared in the background, few or none.
 * Such tests wait with eventually, since the index does not come at once.
 */
import assert from 'node:assert/strict';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { after, before, test } from 'node:test';
import { setTimeout } from 'node:timers/promises';
import { Clock } from '../clock';
import { Database } from '../database/database';
import { LIMITS } from '../limits';
import { eventually } from '../test/eventually';
import type { Document } from './document';
import { compileQuery, type Query } from './query';
import { Store } from './store';

const ROOT = 'projects/p/databases/d/documents';
const dataDir = mkdtempSync(join(tmpdir(), 'store-'));
let database: Database;
let store: Store;

// All 3000 orders have the same status, and the client numbers repeat after 1500, so each client
// has exactly two: c1 has p1 and p1501.
before(() => {
  database = new Database(dataDir);
  store = new Store(database, new Clock(), '{ "indexes": [] }');
  const writes = Array.from({ length: 3000 }, (_, i) => {
    const fields = { status: { stringValue: 'Finalizado' }, cliente: { stringValue: `c${i % 1500}` } };
    return { update: { name: `${ROOT}/pedidos/p${i}`, fields } };
  });
  store.commit(writes);
});

// The store goes before the database it works on, and the files go last, when nothing holds them
// open.
after(() => {
  store.close();
  database.close();
  rmSync(dataDir, { recursive: true });
});

/**
 * Without any fields this gives an AND with no filters, which the test of the long list uses to go
 * through all orders.
 */
function search(equal: Record<string, string>, collectionId = 'pedidos'): Query {
  const filters = Object.entries(equal).map(([fieldPath, stringValue]) => {
    return { fieldFilter: { field: { fieldPath }, op: 'EQUAL', value: { stringValue } } };
  });
  return compileQuery(ROOT, {
    from: [{ collectionId }],
    where: { compositeFilter: { op: 'AND', filters } },
  });
}

/** How many documents it looks at. */
function read(query: Query): number {
  // Counts the calls of matches, that is, the documents the store had to check itself. The real
  // matches still decides, so the query runs as it otherwise would.
  let rows = 0;
  const matches = (document: Document) => {
    rows++;
    return query.matches(document);
  };
  store.runIfShort({ ...query, matches });
  return rows;
}

test('the second search for what no document has reads nothing', async () => {
  const trusted = { ...search({ status: 'Em cadastro', pago: 'sim' }), trusted: true };
  assert.deepEqual(store.run(trusted), []);
  // The count is expected right after the first run, without waiting for anything.
  assert.equal(read(trusted), 0);

  // A customer's own orders in a state that none of them is in.
  const ofClient = search({ cliente: 'c1', status: 'Novo' });
  assert.ok(read(ofClient) > 500);
  // Two, because c1 has two orders: looking at both is allowed, going through the others is not.
  await eventually(() => assert.ok(read(ofClient) <= 2));
});

test('the latest of a few hundred is found without the others', async () => {
  const name = (i: number) => `${ROOT}/turnos/t${i}`;
  const inicio = (i: number) => ({ inicio: { integerValue: `${i}` } });
  store.commit(Array.from({ length: 400 }, (_, i) => ({ update: { name: name(i), fields: inicio(i) } })));
  const latest = compileQuery(ROOT, {
    from: [{ collectionId: 'turnos' }],
    orderBy: [{ field: { fieldPath: 'inicio' }, direction: 'DESCENDING' }],
    limit: 1,
  });
  // The first time all 400 are looked at to find one. Later the first document in the order of the
  // index is enough.
  assert.equal(read(latest), 400);
  await eventually(() => assert.equal(read(latest), 1));
});

test('whoever searches in the middle of a commit finds what it has written so far', () => {
  const status = (is: string) => ({ status: { stringValue: is } });
  const write = (id: string, is: string) =>
    store.commit([{ update: { name: `${ROOT}/mesas/${id}`, fields: status(is) } }]);
  const abertas = compileQuery(ROOT, {
    from: [{ collectionId: 'mesas' }],
    where: { fieldFilter: { field: { fieldPath: 'status' }, op: 'EQUAL', value: { stringValue: 'Aberta' } } },
  });
  const find = () => store.run(abertas).map(({ path }) => path);
  write('a', 'Aberta');
  // Each search inside has to see the writes made just before it, including a second write to the
  // same document and a deletion.
  store.together(() => {
    assert.deepEqual(find(), ['mesas/a']);
    write('b', 'Aberta');
    assert.deepEqual(find(), ['mesas/a', 'mesas/b']);
    write('b', 'Fechada');
    store.commit([{ delete: `${ROOT}/mesas/a` }]);
    assert.deepEqual(find(), []);
    assert.equal(store.get('mesas/a'), undefined);
    write('a', 'Aberta');
  });
  // Of the two tables only a is open at the end: b was last written as Fechada, and a came back
  // after its deletion.
  assert.deepEqual(find(), ['mesas/a']);
});

test('a client can ask for what he likes and does not fill the server with indexes', async () => {
  const count = () => database.get<{ count: number }>('SELECT count(*) count FROM index_definition')!.count;
  const before = count();
  // Each round asks for a field that no document has and that no other round uses, so an index for
  // each wish would make 100.
  for (let i = 0; i < 100; i++) read(search({ [`campo${i}`]: 'x' }));
  // All that were asked for in one go appear together.
  await eventually(() => assert.ok(count() > before));
  assert.ok(count() < 50, `${count()} indexes`);
});

test('whoever takes a long list too slowly does not fill the disk with all that is written meanwhile', async (t) => {
  // LIMITS is shared by the whole process, so the old value is put back even when the test fails.
  const { writtenDuringAList } = LIMITS;
  t.after(() => Object.assign(LIMITS, { writtenDuringAList }));
  LIMITS.writtenDuringAList = 2_000_000;
  // Keeps the processor busy for a millisecond per document, which makes the list long enough to
  // need more than one slice.
  const matches = () => {
    for (const end = performance.now() + 1; performance.now() < end;);
    return true;
  };
  const slices = store.runInSlices({ ...search({}), matches })[Symbol.asyncIterator]();
  // The list has now begun and stays open while the writes below pile up.
  await slices.next();
  // Numbers below 10 give 100,000 characters and the others 200,000, so the 30 writes come to
  // 5,000,000, well above the limit of 2,000,000.
  for (let i = 0; i < 30; i++) {
    const text = { stringValue: `${i}`.repeat(100_000) };
    store.commit([{ update: { name: `${ROOT}/mesas/longa`, fields: { text } } }]);
  }
  database.tendDisk();
  await assert.rejects(async () => {
    while (!(await slices.next()).done);
  }, /too slowly/);
});

test('whoever finds his own documents by an index gets no others for what is in them', async () => {
  // Half of the 400 notes belong to d0 and half to d1, while each has a text of its own.
  const ofOne = (i: number) => ({ dono: { stringValue: `d${i % 2}` }, texto: { stringValue: `t${i}` } });
  const writes = Array.from({ length: 400 }, (_, i) => ({ update: { name: `${ROOT}/notas/n${i}`, fields: ofOne(i) } }));
  store.commit(writes);
  const find = (equal: Record<string, string>) => read(search(equal, 'notas'));
  find({ dono: 'ninguem' });
  await eventually(() => assert.equal(find({ dono: 'ninguem' }), 0));
  find({ dono: 'd1', texto: 'nada' });
  // A fixed wait, because the test is about something that must not happen: eventually would be
  // content at its first look.
  await setTimeout(50);
  // All 200 notes of d1 are still read, so no index on texto as well has come into being.
  assert.equal(find({ dono: 'd1', texto: 'nada' }), 200);
});

test('a document that one commit deletes and writes again has its last content', () => {
  const name = `${ROOT}/pedidos/novo`;
  const write = (status: string) => ({ update: { name, fields: { status: { stringValue: status } } } });
  // The mask limits this write to obs, so the status written just before it has to survive.
  const add = { update: { name, fields: { obs: { stringValue: 'a' } } }, updateMask: { fieldPaths: ['obs'] } };
  store.commit([write('Novo'), write('Confirmado'), { delete: name }, write('Cancelado'), add]);
  assert.deepEqual(store.get('pedidos/novo')!.fields['status'], { stringValue: 'Cancelado' });
});
