import assert from 'node:assert/strict';
import { once } from 'node:events';
import { request } from 'node:http';
import { test } from 'node:test';
import { TestPlatform } from '../test/test-platform';
import { Body } from './body';
import { Shares } from './shares';

const TEXT = 'Pão de queijo ☕ '.repeat(100_000);
const { buffer: sent } = new TextEncoder().encode(TEXT);

/** A body that has come in pieces of this length. */
function arrived(length: number): Body {
  const body = new Body('rui', { destroy: () => assert.fail('Sent away') } as never, new Shares(1e9, 1e9));
  for (let i = 0; i < sent.byteLength; i += length) body.add(Buffer.from(sent.slice(i, i + length)));
  return body;
}

test('a body is read whole, however it was cut, and takes no memory afterwards', () => {
  for (const length of [101, 1400, 65_536, 10_000_000]) {
    const before = process.memoryUsage().arrayBuffers;
    assert.equal(arrived(length).text(), TEXT);
    const body = arrived(length);
    assert.ok(body.bytes().equals(Buffer.from(sent)));
    body.giveBack();
    const taken = process.memoryUsage().arrayBuffers - before;
    assert.ok(taken < 100_000, `${length}: ${taken}`);
  }
});

test('whoever sends single bytes without end is sent away', { timeout: 20_000 }, async (t) => {
  const server = await TestPlatform.start();
  t.after(() => server.stop());
  const address = `${server.url}/v1/projects/local/databases/(default)/documents:commit`;
  const sending = request(address, { method: 'POST' });
  const lost = once(sending, 'error');
  for (let i = 0; i < 5000; i++) sending.write('[');
  assert.match(String(await lost), /ECONNRESET|EPIPE|hang up/);
});
