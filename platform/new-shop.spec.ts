/*
 * Runs the command twice as a child process on one fresh folder, then starts a server on that
 * folder and signs in over HTTP. The order matters: the second run is refused because the first
 * left its shop on disk, and the server finds the same data.
 */
import assert from 'node:assert/strict';
import { spawnSync } from 'node:child_process';
import { mkdtempSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { TestPlatform } from './test/test-platform';

test('an empty shop is opened once, and its manager gets in', async () => {
  const dataDir = mkdtempSync(join(tmpdir(), 'new-shop-'));
  const open = (...words: string[]) => {
    const env = { ...process.env, DATA_DIR: dataDir };
    return spawnSync(process.execPath, ['--import', 'tsx', 'platform/new-shop.ts', ...words], {
      env,
      encoding: 'utf8',
    });
  };
  // The password is the last word of the printed line, so splitting at spaces finds it. The
  // address has a capital here, while the sign-in below uses the lower case in which the account
  // is kept.
  const password = open('Pastelaria da Lu', 'Lu@loja.com').stdout.trim().split(' ').at(-1);
  assert.match(open('Outra', 'ze@loja.com').stderr, /There is a shop already/);

  const server = await TestPlatform.start({ dataDir });
  try {
    const { documents, equipe } = server.platform;
    const response = await fetch(
      `${server.url}/identitytoolkit.googleapis.com/v1/accounts:signInWithPassword?key=any`,
      {
        method: 'POST',
        headers: { 'Content-Type': 'application/json' },
        body: JSON.stringify({ email: 'lu@loja.com', password, returnSecureToken: true }),
      },
    );
    const { localId: uid } = (await response.json()) as { localId: string };
    const [local, ...others] = documents.find<{ id: string; nome: string }>('locais');
    assert.deepEqual([local?.nome, others.length], ['Pastelaria da Lu', 0]);
    assert.equal(equipe.membro(local!.id, uid)?.tipo, 'Gerência');
  } finally {
    await server.stop();
  }
});
