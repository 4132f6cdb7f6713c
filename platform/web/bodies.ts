import type { IncomingMessage, ServerResponse } from 'node:http';
import type { Context } from 'hono';
import { LIMITS } from '../limits';
import type { Bindings } from './caller';
import { Shares } from './shares';

/** What a request takes of the memory besides its body. */
const REQUEST = 10_000;

/** Nobody has a use for longer bodies at these addresses. */
const LONGEST = [
  { paths: /^\/v0\/b\//, length: LIMITS.upload },
  { paths: /^\/(v1\/projects|google\.firestore)/, length: LIMITS.databaseRequest },
  { paths: /^/, length: LIMITS.request },
];

const TOO_LONG = JSON.stringify({ error: { code: 413, status: 'INVALID_ARGUMENT', message: 'Request too long' } });

/** Where the routes' framework looks for it first. */
const BODY = 'rawBody';

/** A long body as it came, of which a route makes no copy. */
export function bodyOf(c: Context): Buffer {
  return Reflect.get((c.env as Bindings).incoming, BODY) as Buffer;
}

/** Takes in what requests bring along. Whatever has arrived of them lies in the memory until they are answered. */
export class Bodies {
  private readonly arrived = new Shares(LIMITS.arrivedFromOneMachine, LIMITS.arrivedFromAll);

  /** Waits until the whole body is there. Says whether its sender is, too. */
  async receive(request: IncomingMessage, response: ServerResponse, machine: string): Promise<boolean> {
    if (request.method === 'GET' || request.method === 'HEAD') return true;
    const { length: longest } = LONGEST.find(({ paths }) => paths.test(request.url ?? ''))!;
    let held = 0;
    const hold = (amount: number) => {
      held += amount;
      this.arrived.change(holder, amount);
    };
    const end = () => {
      request.destroy();
      hold(-held);
    };
    const holder = { caller: machine, end };
    response.once('close', () => {
      hold(-held);
      // Whatever the request has set off, such as a stream, can remember it for long.
      Reflect.deleteProperty(request, BODY);
    });
    hold(REQUEST);

    const chunks: Buffer[] = [];
    let length = Number(request.headers['content-length'] ?? 0);
    try {
      if (length <= longest) {
        length = 0;
        for await (const chunk of request.iterator({ destroyOnReturn: false }) as AsyncIterable<Buffer>) {
          length += chunk.length;
          if (length > longest) break;
          hold(chunk.length);
          chunks.push(chunk);
        }
      }
    } catch {
      return false;
    }
    if (length > longest) {
      // What is still to come would be taken for another request. The SDK waits for ever where the answer is no JSON.
      response.writeHead(413, { Connection: 'close', 'Content-Type': 'application/json' }).end(TOO_LONG);
      return false;
    }
    Object.assign(request, { [BODY]: Buffer.concat(chunks) });
    return !response.destroyed;
  }
}
