import { randomUUID } from 'node:crypto';
import { readFileSync, writeFileSync } from 'node:fs';
import { request } from 'node:https';
import { request as requestPlainly } from 'node:http';
import { join } from 'node:path';
import { text } from 'node:stream/consumers';
import { Hono } from 'hono';
import type { Business } from '../business/business';
import type { Config } from '../config';
import { Mistake } from '../mistake';
import { TASKS } from './tasks';

/** Where the running server takes commands, and the key to it. Only whoever may read the data knows them. */
interface Desk {
  port: number;
  host: string;
  isSecure: boolean;
  key: string;
}

export interface Order {
  task: keyof typeof TASKS;
  words: string[];
}

const PATH = '/comandos';

/** While a server runs, the data is its alone. So it does here what is asked of it on the command line. */
export function openDesk(business: Business, { dataDir, host, port, tls }: Config): Hono {
  const isOpen = host === '0.0.0.0' || host === '::';
  const desk: Desk = { port, host: isOpen ? '127.0.0.1' : host, isSecure: !!tls, key: randomUUID() };
  writeFileSync(fileIn(dataDir), JSON.stringify(desk), { mode: 0o600 });
  return new Hono().post(PATH, async (c) => {
    if (c.req.header('Authorization') !== desk.key) return c.notFound();
    const { task, words } = await c.req.json<Order>();
    try {
      return c.text(await TASKS[task](business, ...words));
    } catch (error) {
      if (!(error instanceof Mistake)) throw error;
      return c.text(error.message, 400);
    }
  });
}

export async function askServer(dataDir: string, order: Order): Promise<string> {
  const { host, port, isSecure, key } = JSON.parse(readFileSync(fileIn(dataDir), 'utf8')) as Desk;
  // The certificate is for the name by which customers come.
  const options = {
    host,
    port,
    path: PATH,
    method: 'POST',
    headers: { Authorization: key },
    rejectUnauthorized: false,
  };
  return new Promise((resolve, reject) => {
    const call = isSecure ? request(options) : requestPlainly(options);
    call.once('error', reject).once('response', (answer) => {
      const end = answer.statusCode === 200 ? resolve : (said: string) => reject(new Mistake(said));
      text(answer).then(end, reject);
    });
    call.end(JSON.stringify(order));
  });
}

function fileIn(dataDir: string): string {
  return join(dataDir, 'comandos.json');
}
