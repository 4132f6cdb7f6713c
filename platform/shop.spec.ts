import assert from 'node:assert/strict';
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import type { Local } from '../app/core/business-document/local';
import { freePort } from '../test/free-port';
import { shop, startServer } from './test/server-process';
import { TestPlatform } from './test/test-platform';

test('a shop is opened, helped while it runs, and ends when it is told to', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'shop-'));
  const [dataDir, copy, port] = [join(folder, 'loja'), join(folder, 'copia'), await freePort()];
  const signIn = async (email: string, password: string) => {
    const address = `http://127.0.0.1:${port}/identitytoolkit.googleapis.com/v1/accounts:signInWithPassword`;
    return (await fetch(address, { method: 'POST', body: JSON.stringify({ email, password }) })).status;
  };
  const open = shop(dataDir, 'new', 'Pastelaria da Lu', 'Lu@loja.com');
  assert.match(shop(dataDir, 'new', 'Outra', 'ze@loja.com').stderr, /There is a shop already/);

  const server = await startServer(port, dataDir);
  try {
    assert.equal(await signIn('lu@loja.com', /password (\S+)/.exec(open.stdout)![1]!), 200);
    const link = /http\S+(\/nova-senha\S+)/.exec(shop(dataDir, 'password', 'lu@loja.com').stdout)![1];
    await fetch(`http://127.0.0.1:${port}${link}`, { method: 'POST', body: new URLSearchParams({ senha: 'novinha' }) });
    assert.equal(await signIn('lu@loja.com', 'novinha'), 200);
    assert.match(shop(dataDir, 'password', 'ze@loja.com').stderr, /^Nobody has an account/);
    assert.equal(shop(dataDir, 'unit', 'Pastelaria do Norte').status, 0);
    assert.match(shop(dataDir, 'save', copy).stdout, /Pastelaria da Lu: 0 orders\nPastelaria do Norte: 0 orders/);
    assert.match(shop(dataDir, 'restore', copy).stderr, /still running/);
  } finally {
    server.kill('SIGTERM');
  }
  assert.deepEqual(await once(server, 'exit'), [0, null]);

  const { platform } = await TestPlatform.start({ dataDir });
  const { accounts, documents, equipe, memory } = platform;
  const { uid } = accounts.find('email', 'lu@loja.com')!;
  const locais = documents.find('locais');
  assert.deepEqual(
    locais.map(({ id }) => [equipe.membro(id, uid)?.tipo, documents.get(`locais/${id}/usuarios/${uid}`)?.['locais']]),
    locais.map(() => ['Gerência', documents.find('locais', { orderBy: 'dataCadastro' }).map(({ id }) => id)]),
  );
  assert.deepEqual(
    documents.find<Local>('locais', { orderBy: 'ordem' }).map(({ nome }) => nome),
    ['Pastelaria da Lu', 'Pastelaria do Norte'],
  );
  documents.update(`locais/${locais[0]!.id}`, { senhaAdm: '***' });
  memory.set(`senha-adm/${locais[0]!.id}`, 'esquecida');
  await platform.stop();
  assert.match(shop(dataDir, 'admin-password').stdout, /is gone/);
  assert.match(shop(dataDir, 'admin-password').stderr, /There is no administrator password/);
  rmSync(folder, { recursive: true });
});
