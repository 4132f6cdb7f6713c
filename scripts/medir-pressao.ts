/**
 * Shows whether the shop goes on working while others harm it: ten customers order, five members of the staff work and
 * ten dashboards listen during each attack, from one machine and from fifty. Before that, many honest people order at
 * once.
 */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout } from 'node:timers/promises';
import { openKitchen, orderOf } from '../platform/test/orders';
import { addManager } from '../platform/test/people';
import { TEST_SETTINGS } from '../platform/test/server-process';
import { TestPlatform } from '../platform/test/test-platform';
import { freePort } from '../test/free-port';
import { ATTACKS } from './pressure/attacks';
import { query, Visitor } from './pressure/visitor';
import type { News } from './pressure/watched-server';
import { showResults, type Figure } from './results';

const ATTACK_MS = 6000;
const PEAK_MS = 30_000;
const ORDER_EVERY_MS = 2000;
const DASHBOARDS = 10;
const RATINGS = 5000;
/** Characters, in which the latest order stands. */
const HEARD_LAST = 100_000;

const dataDir = mkdtempSync(join(tmpdir(), 'medir-'));
const port = await freePort();
const address = `http://127.0.0.1:${port}`;
const { staff, customers, ofOneNetwork, ofOneCompany } = await openShop();

const settings = { ...TEST_SETTINGS, PORT: `${port}`, DATA_DIR: dataDir, PROXIES: '1', PUBLIC_URL: address };
const server = spawn(process.execPath, [...process.execArgv, join(import.meta.dirname, 'pressure/watched-server.ts')], {
  env: { ...process.env, ...settings },
  stdio: ['ignore', 'ignore', 'inherit', 'ipc'],
});
await once(server, 'message');

let made = 0;
let slowest = 0;
let most = 0;
server.on('message', ({ worked = 0, megabytes = 0 }: News) => {
  slowest = Math.max(slowest, worked);
  most = Math.max(most, megabytes);
});
const heard = Array.from({ length: DASHBOARDS }, () => '');
await Promise.all(heard.map(openDashboard));
// What runs for the first time takes longer.
await workFor(ORDER_EVERY_MS);
slowest = 0;
await workFor(ATTACK_MS);

const results: Figure[] = [
  // On a machine that misses this one, the other figures say little.
  ['Slowest write without an attack', slowest, 50, 'ms'],
  ['Refused of 200 customers of one mobile network', await countRefused(ofOneNetwork), 0, 'orders'],
  ['Refused of 30 colleagues on one Wi-Fi', await countRefused(ofOneCompany), 0, 'orders'],
];
for (const attack of Object.keys(ATTACKS)) {
  for (const machines of [1, 50]) {
    results.push([`Slowest write during ${attack}, from ${machines}`, await workDuring(attack, machines), 100, 'ms']);
  }
}
const last = await order(customers[0]!);
await setTimeout(1000);
showResults([
  ...results,
  ['Memory of the server', most, 500, 'MB'],
  ['Dashboards that miss an order afterwards', heard.filter((text) => !text.includes(last)).length, 0, ''],
]);
server.kill();
process.exit();

/** Everybody has an account already. The staff shares an address, as the customers of one network do. */
async function openShop() {
  const shop = await TestPlatform.start({ dataDir, demo: true });
  openKitchen(shop, 'centro');
  const come = (length: number, name: string, machine: (i: number) => string) =>
    Array.from({ length }, (_, i) => new Visitor(address, machine(i), `${name}${i}`, shop.token(`${name}${i}`)));
  const people = {
    staff: come(5, 'equipe', () => '10.1.0.1'),
    customers: come(10, 'cliente', (i) => `10.2.0.${i}`),
    ofOneNetwork: come(200, 'celular', () => '10.3.0.1'),
    ofOneCompany: come(30, 'colega', () => '10.4.0.1'),
  };
  for (const { uid } of people.staff) addManager(shop, 'centro', uid);
  addRatings(shop);
  await shop.platform.stop();
  return people;
}

/** What customers have said in some years is more than is read at once. */
function addRatings({ platform: { clock, documents } }: TestPlatform): void {
  documents.together(() => {
    for (let i = 0; i < RATINGS; i++) {
      documents.set(`locais/centro/avaliacoes/a${i}`, { estrelas: 5, comentario: 'Chegou quente.', data: clock.now() });
    }
  });
}

async function openDashboard(_: string, i: number): Promise<void> {
  const member = staff[i % staff.length]!;
  const stream = await member.listen([
    query('pedidos', { status: 'Novo' }),
    query('pedidos', { status: 'Confirmado' }),
  ]);
  void member.hear(stream, (text) => (heard[i] = (heard[i]! + text).slice(-HEARD_LAST)));
}

async function workDuring(attack: string, machines: number): Promise<number> {
  const script = join(import.meta.dirname, 'pressure/attack.ts');
  const attacker = spawn(process.execPath, [...process.execArgv, script, attack, address, `${machines}`], {
    stdio: ['ignore', 'ignore', 'inherit', 'ipc'],
  });
  await once(attacker, 'message');
  slowest = 0;
  await workFor(ATTACK_MS);
  attacker.kill();
  return slowest;
}

async function workFor(duration: number): Promise<void> {
  const end = Date.now() + duration;
  await Promise.all(
    customers.map(async (customer, i) => {
      await setTimeout((ORDER_EVERY_MS / customers.length) * i);
      while (Date.now() < end) {
        const id = await order(customer);
        const member = staff[made % staff.length]!;
        for (const status of ['Confirmado', 'Finalizado']) await write(member, id, { status }, false);
        await setTimeout(ORDER_EVERY_MS);
      }
    }),
  );
}

async function order(customer: Visitor): Promise<string> {
  const id = `pedido-${made++}`;
  await write(customer, id, orderOf(customer.uid, 10));
  await write(customer, id, { status: 'Novo', forma_pagamento: 'Dinheiro' }, false);
  return id;
}

async function write(...[who, ...what]: [Visitor, ...Parameters<Visitor['writeOrder']>]): Promise<void> {
  const answer = await who.writeOrder(...what);
  if (answer !== 'ok') throw new Error(answer);
}

/** All of them order within half a minute. */
async function countRefused(people: Visitor[]): Promise<number> {
  const answers = await Promise.all(
    people.map(async (person, i) => {
      await setTimeout((PEAK_MS / people.length) * i);
      return order(person).catch(() => undefined);
    }),
  );
  return answers.filter((answer) => !answer).length;
}
