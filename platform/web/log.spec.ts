/*
 * Sends one error through the log from within a made-up request, and checks the time, the request
 * line and the error that reach the console.
 */
import assert from 'node:assert/strict';
import type { IncomingMessage } from 'node:http';
import { test } from 'node:test';
import { during, keepLog } from './log';

test('the log tells when something failed, in which request, and of whom, but no secrets', (t) => {
  const { mock } = t.mock.method(console, 'error', () => {});
  const { warn } = console;
  t.after(() => Object.assign(console, { warn }));
  // The mock must stand before this call, which binds the `console.error` that it finds and writes
  // through it.
  keepLog();
  const request = { method: 'POST', url: '/api/pedidos?chave=segredo', headers: { authorization: 'Bearer token' } };
  const failure = new Error('The oven is cold.');
  during(
    request as IncomingMessage,
    (token) => (token === 'token' ? { uid: 'lu' } : null),
    () => console.error(failure),
  );
  const [time, what, error] = mock.calls[0]!.arguments as [string, string, Error];
  assert.match(time, /^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d /);
  assert.deepEqual([what.trim(), error], ['POST /api/pedidos lu', failure]);
});
