/*
 * Runs a real server on a small disk of its own, fills that disk and checks what is still stored.
 * A shell with its own mounts creates a shop and starts the server twice in a row, while the test
 * speaks to it over HTTP and reaches its disk through /proc. The order matters: documents are
 * stored while there is room, the disk is filled, the first server is killed, and the second has
 * to start on what is left.
 */
import assert from 'node:assert/strict';
import { spawn, spawnSync } from 'node:child_process';
import { mkdtempSync, readFileSync, rmSync, statfsSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { freePort } from '../../test/free-port';
import { toFields, type Data } from '../business/frame/plain-values';
import { eventually } from '../test/eventually';
import { TEST_SETTINGS } from '../test/server-process';

/** Runs a shell with disks of its own. */
const OWN_DISKS = ['--user', '--map-root-user', '--mount', 'sh', '-c'];
/**
 * Tries the mount once. If it works, the value is false and the test runs; if it fails or there is
 * no unshare, the value is the reason for skipping.
 */
const skip = spawnSync('unshare', [...OWN_DISKS, 'mount -t tmpfs none /mnt']).status !== 0 && 'needs a small disk';

test('on a full disk orders are stored, carts are refused, and the server starts', { skip }, async () => {
  const folder = mkdtempSync(join(tmpdir(), 'disk-'));
  const port = await freePort();
  const url = `http://127.0.0.1:${port}`;
  const env = { ...process.env, ...TEST_SETTINGS, PORT: `${port}`, DATA_DIR: join(folder, 'dados') };
  const node = `"${process.execPath}" --import tsx`;
  const server = `${node} platform/server.ts`;
  // The second one starts as soon as the first has ended.
  const script = `mount -t tmpfs -o size=160m none "${folder}"; ${node} platform/shop.ts new Loja lu@loja.com; ${server}; ${server}`;
  const machine = spawn('unshare', [...OWN_DISKS, script], { env, stdio: ['ignore', 'ignore', 'pipe'] });
  let said = '';
  machine.stderr.on('data', (text: Buffer) => (said += text.toString()));

  // Without a fork, unshare becomes the shell itself, so the server is a child of machine.pid. It
  // is read anew at each call, since the second server has another number than the first.
  const pid = () => Number(readFileSync(`/proc/${machine.pid}/task/${machine.pid}/children`, 'utf8'));
  // The mount exists only for the shell and its children. Seen from outside, the same folder is
  // empty, so the path goes through the root of that process.
  const disk = `/proc/${machine.pid}/root${folder}`;
  const video = join(disk, 'video');
  const post = async (path: string, body: object, token?: string) => {
    const headers = token ? { Authorization: `Bearer ${token}` } : undefined;
    const response = await fetch(url + path, { method: 'POST', headers, body: JSON.stringify(body) });
    return (await response.json()) as Record<string, string> & { error?: { status: string } };
  };
  const health = async () => (await fetch(`${url}/saude`)).status;

  try {
    await eventually(async () => assert.equal(await health(), 200));
    const { idToken, localId } = await post('/identitytoolkit.googleapis.com/v1/accounts:signUp', {});
    // Gives 'ok' or the status of the error, so that a refusal can be compared like any other
    // result.
    const store = async (path: string, data: Data) => {
      const database = 'projects/local/databases/(default)';
      const update = { name: `${database}/documents/locais/centro/${path}`, fields: toFields(data) };
      return (await post(`/v1/${database}/documents:commit`, { writes: [{ update }] }, idToken)).error?.status ?? 'ok';
    };
    const draft = { status: 'Em cadastro', cliente_solicitou: true, cliente: { uid: localId } };
    const order = (id: string) => store(`pedidos/${id}`, { ...draft, produtos: [], valor_total: 0 });
    const cart = (id: string) => store(`carrinhos/${id}`, { produtos: [], total: 0, uid: localId });
    assert.deepEqual([await cart('antes'), await order('antes')], ['ok', 'ok']);

    // Takes all the room that is free. Disk puts 16 MB aside once more than 116 MB are free, which
    // a disk of 160 MB allows, and that reserve is what can still be given up.
    const { bavail, bsize } = statfsSync(disk);
    writeFileSync(video, Buffer.alloc(bavail * bsize));
    // The first server gets no chance to tidy up. The shell then goes on to the second one, which
    // answers 503 but must answer.
    process.kill(pid(), 'SIGKILL');
    await eventually(async () => assert.equal(await health(), 503));
    // The text of both servers is gathered in one string, so the warning may come once in all, not
    // with each look at the health.
    assert.equal(said.match(/The disk is almost full/g)?.length, 1);
    // Once the reserve is gone, about 16 MB are free: less than the 100 MB kept for orders, so
    // carts are refused, but more than the 1 MB below which orders would be, too.
    for (let i = 0; i < 100; i++) assert.equal(await order(`depois-${i}`), 'ok');
    assert.equal(await cart('depois'), 'OUT_OF_RANGE');
    rmSync(video);
    assert.equal(await cart('depois'), 'ok');
    assert.equal(await health(), 200);
  } finally {
    // Read before the shell is gone, since it is found through the shell. The shell has to die
    // first, or it could start the next server; its death alone would leave the running one
    // behind.
    const last = pid();
    machine.kill('SIGKILL');
    process.kill(last, 'SIGKILL');
    rmSync(folder, { recursive: true });
  }
});
