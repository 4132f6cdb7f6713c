import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { addManager } from './test/people';
import { TestPlatform } from './test/test-platform';

const DENIED = 'PERMISSION_DENIED';
let server: TestPlatform;

before(async () => {
  server = await TestPlatform.start();
  const { documents } = server.platform;
  documents.set('locais/centro', { id: 'centro', nome: 'Cantina' });
  addManager(server, 'centro', 'ana');
  const permissoes = { menu: ['Pedidos'], pedidos: [] };
  documents.set('locais/centro/usuarios/caio', { uid: 'caio', empresa: true, tipo: 'Garçom', permissoes });
});

after(() => server.stop());

test('nobody makes himself a manager of a business that he thinks up', async () => {
  const rights = { uid: 'caio', empresa: true, tipo: 'Gerência', permissoes: { menu: ['Equipe'], pedidos: [] } };
  assert.equal(await server.set('caio', 'locais/centro/alertas/caio/pedidos/p1', { tocou: true }), 'ok');
  assert.equal(await server.set('caio', 'locais/centro/alertas/caio/usuarios/caio', rights), DENIED);
  // As if an older server had let it in.
  server.platform.documents.set('locais/centro/alertas/caio/usuarios/caio', rights);
  const local = 'centro/alertas/caio';
  const usuario = { nome: 'Zé', email: 'ze@cantina.com', tipo: 'Gerência' };
  const { status, answer } = await server.call('POST', '/api/usuarios', { local, senha: 'segredo1', usuario }, 'caio');
  assert.deepEqual([status, answer], [400, { msg: 'Dados incorretos: local.' }]);
  const gratis = { gratis: true, porKm: false };
  const taxas = `/api/locais/${encodeURIComponent(local)}/entrega-gratis`;
  assert.equal((await server.call('PUT', taxas, gratis, 'caio')).status, 404);
});

test('no single call holds up everybody else', async () => {
  const database = 'projects/local/databases/(default)';
  const name = `${database}/documents/locais/centro/carrinhos/c`;
  server.platform.documents.set('locais/centro/carrinhos/c', { total: 0, produtos: Array(19_000).fill(1) });

  const call = (method: string, body: object) =>
    fetch(`${server.url}/v1/${database}/documents:${method}`, { method: 'POST', body: JSON.stringify(body) });
  const numbers = Array.from({ length: 19_000 }, (_, i) => ({ integerValue: `${i + 2}` }));
  const wide = Object.fromEntries(numbers.map((value, i) => [`f${i}`, value]));
  const total = { update: { name, fields: { total: numbers[0] } }, updateMask: { fieldPaths: ['total'] } };
  const list = (change: object) => ({ ...total, updateTransforms: [{ fieldPath: 'produtos', ...change }] });

  const attempts: Record<string, () => Promise<unknown>> = {
    'numbers that a long list lacks': () =>
      call('commit', { writes: [list({ appendMissingElements: { values: numbers } })] }),
    'numbers to take out of it': () => call('commit', { writes: [list({ removeAllFromArray: { values: numbers } })] }),
    'many single fields': () =>
      call('commit', {
        writes: [{ update: { name, fields: wide }, updateMask: { fieldPaths: Object.keys(wide) } }],
      }),
    'a large document changed many times': () => call('commit', { writes: Array(500).fill(total) }),
    'a large document read many times': () => call('batchGet', { documents: Array(500).fill(name) }),
    'many messages at once': () => {
      const messages = Array.from({ length: 100_000 }, (_, i) => [`req${i}___data__`, '0']);
      const body = new URLSearchParams([['ofs', '0'], ...messages]);
      return fetch(`${server.url}/google.firestore.v1.Firestore/Listen/channel?VER=8&RID=1`, { method: 'POST', body });
    },
    'an address with many signs': () => {
      const email = `${'a@'.repeat(40_000)} b`;
      return server.call('POST', '/api/verificar-tipo-usuario', { email, localId: 'centro' });
    },
  };
  for (const [what, attempt] of Object.entries(attempts)) {
    const start = performance.now();
    await attempt();
    const seconds = (performance.now() - start) / 1000;
    assert.ok(seconds < 1.5, `${what}: ${seconds} s`);
  }
});

test('a visitor stores what fits its purpose, and one machine not more than all its people need', async () => {
  const cart = (text: string) => ({ total: 0, produtos: [{ observacoes: text }] });
  const store = (id: number | string, data: object) => server.set(null, `locais/centro/carrinhos/${id}`, { ...data });
  assert.equal(await store('a', cart('sem cebola')), 'ok');
  assert.match(await store('a', cart('x'.repeat(900_000))), /grande demais/);
  assert.equal(await store('a', { ...cart(''), produtos: Array(201).fill({}) }), DENIED);
  assert.equal(await store('a', { ...cart(''), produtos: null }), DENIED);
  assert.equal(await store('a', { ...cart(''), uid: 'rui' }), DENIED);
  assert.equal(await store('a', { ...cart(''), outro: 1 }), DENIED);

  const answers: string[] = [];
  for (let i = 0; i < 100; i++) answers.push(await store(i, cart('x'.repeat(240_000))));
  assert.equal(answers[0], 'ok');
  assert.match(answers.at(-1)!, /a partir desta rede/);
  assert.equal(await server.set('ana', 'locais/centro/produtos/p', { nome: 'Pizza' }), 'ok');

  // What was left behind makes room again.
  const { clock, documents, timetable } = server.platform;
  clock.set(new Date(clock.now().getTime() + 61 * 24 * 60 * 60 * 1000));
  assert.equal(await store('novo', cart('')), 'ok');
  for (let i = 0; i < 2; i++) timetable.runAll();
  const isThere = (id: string) => !!documents.get(`locais/centro/carrinhos/${id}`);
  assert.deepEqual(['0', '50', 'novo'].map(isThere), [false, false, true]);
});
