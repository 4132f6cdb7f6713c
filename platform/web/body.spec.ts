/*
 * Feeds bodies to `Body` piece by piece and looks at what comes out and at the memory that stays
 * taken, then asks a running server about a body of unknown length. The first two tests share
 * `arrived`, whose fake request throws as soon as it is destroyed.
 */
import assert from 'node:assert/strict';
import { once } from 'node:events';
import { connect } from 'node:net';
import { test } from 'node:test';
import { TestPlatform } from '../test/test-platform';
import { Body } from './body';
import { Shares } from './shares';

const TEXT = 'Pão de queijo ☕ '.repeat(100_000);
const { buffer: sent } = new TextEncoder().encode(TEXT);

/** A body that has come in pieces of this length. */
function arrived(length: number): Body {
  const request = { destroy: () => assert.fail('Sent away'), rawHeaders: [] };
  const body = new Body('rui', request as never, new Shares(1e9, 1e9));
  // `slice` copies, so each piece owns an `ArrayBuffer` of exactly its length; only such memory is
  // given back by hand.
  for (let i = 0; i < sent.byteLength; i += length) body.add(Buffer.from(sent.slice(i, i + length)));
  return body;
}

test('a body is read whole, however it was cut, and takes no memory afterwards', () => {
  // 101 is just above the 100 bytes that many pieces must average; the last length exceeds the 1.9
  // million bytes, which come as one piece.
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

test('whoever sends single bytes without end is sent away', () => {
  assert.throws(() => arrived(1), /Sent away/);
});

test('a request that does not say how long it is gets no further', { timeout: 20_000 }, async (t) => {
  const server = await TestPlatform.start();
  t.after(() => server.stop());
  const client = connect(server.config.port);
  client.write('POST /api/mensagem HTTP/1.1\r\nHost: loja\r\nTransfer-Encoding: chunked\r\n\r\n2\r\n{}\r\n0\r\n\r\n');
  const [answer] = await once(client, 'data');
  assert.match(String(answer), /411 Length Required/);
  await once(client, 'close');
});
