/*
 * Checks in real time whom `Turns` serves next and how fast new connections get in. Work is a loop
 * that blocks the thread, since the time until the next tick is what a turn is charged for.
 */
import assert from 'node:assert/strict';
import { once } from 'node:events';
import { connect, createServer, type AddressInfo } from 'node:net';
import { test } from 'node:test';
import { setImmediate } from 'node:timers/promises';
import { Turns } from './turns';

test('whoever has just ordered does not come after a crowd that has just arrived, but after others if he wants much', async () => {
  const turns = new Turns(() => false);
  const served: string[] = [];
  const work = async (name: string, milliseconds = 0, pieces = 1) => {
    await turns.take(name, pieces);
    served.push(name);
    for (const end = performance.now() + milliseconds; performance.now() < end;);
  };
  await work('customer', 15);
  // Lets the customer's stretch end, so that 'first' begins at once, before the others have asked.
  await setImmediate();
  const crowd = Array.from({ length: 50 }, (_, i) => `stranger ${i % 10}`);
  served.length = 0;
  const greedy = () => work('greedy', 0, 1000);
  // The customer's 15 ms and 2 more stay below 100, on the strangers' level, and he asks for 2 ms
  // where each of them asks for 10. Greedy asks for 2000.
  await Promise.all([work('first'), greedy(), ...crowd.map((name) => work(name)), work('customer')]);
  assert.deepEqual([served[0], served[1], served.at(-1)], ['first', 'customer', 'greedy']);
});

test('while there is much to do, newcomers are let in together and not one by one', async () => {
  const turns = new Turns(() => false);
  let [inside, pieces] = [0, 0];
  const server = createServer(() => {
    inside++;
    turns.greet();
  }).listen(0, '127.0.0.1');
  await once(server, 'listening');
  const { port } = server.address() as AddressInfo;
  const crowd = Array.from({ length: 200 }, () => connect(port, '127.0.0.1'));
  for (; inside < crowd.length; pieces++) {
    await turns.take('greedy');
    for (const end = performance.now() + 5; performance.now() < end;);
  }
  crowd.forEach((socket) => socket.destroy());
  server.close();
  // Each piece fills a stretch of 5 ms, so one connection per round would take some 200 pieces.
  assert.ok(pieces < 100, `${pieces} pieces of work before all are in`);
});
