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
