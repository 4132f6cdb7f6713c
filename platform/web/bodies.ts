import type { IncomingMessage, ServerResponse } from 'node:http';
import { setTimeout } from 'node:timers/promises';
import type { Context } from 'hono';
import { LIMITS } from '../limits';
import { Body } from './body';
import type { Bindings } from './caller';
import { Shares } from './shares';
import type { Turns } from './turns';

/** Nobody has a use for longer bodies at these addresses. */
const LONGEST = [
  { paths: /^\/v0\/b\//, length: LIMITS.upload },
  { paths: /^\/(v1\/projects|google\.firestore)/, length: LIMITS.databaseRequest },
  // Older apps send the order along that they tell of.
  { paths: /^\/api\/notificar/, length: LIMITS.document },
  { paths: /^/, length: LIMITS.request },
];

const TOO_LONG = JSON.stringify({ error: { code: 413, status: 'INVALID_ARGUMENT', message: 'Request too long' } });

const bodies = new WeakMap<IncomingMessage, Body>();

/** For a body that may be long. The framework's own methods are good enough for all others. */
export function bodyOf(c: Context): Body {
  return bodies.get((c.env as Bindings).incoming)!;
}

/** Whoever asks again as soon as he was refused has to wait for it, and not all at the same moment. */
const REFUSED_MS = 2000;

/** Of a request, which takes the longer to look at the longer it is. */
const CHARACTERS_OF_A_PIECE = 20_000;

/** Takes in what requests bring along. Whatever has arrived of them lies in the memory until they are answered. */
export class Bodies {
  private readonly arrived = new Shares(LIMITS.arrivedFromOneMachine, LIMITS.arrivedFromAll);

  constructor(private readonly turns: Turns) {}

  /** Lets a route work with the whole request when it is its caller's turn, unless he goes before that. */
  async during(
    request: IncomingMessage,
    response: ServerResponse,
    caller: string,
    work: () => Promise<void>,
  ): Promise<void> {
    const body = new Body(caller, request, this.arrived);
    bodies.set(request, body);
    // Where the routes' framework looks for it first.
    Object.defineProperty(request, 'rawBody', { get: () => body.bytes() });
    let leave = () => {};
    response.once('close', () => {
      body.leave();
      leave();
    });
    const isBare = request.method === 'GET' || request.method === 'HEAD';
    if (isBare || (await this.receive(request, response, body))) {
      const turn = this.turns.ask(caller, 1 + body.length / CHARACTERS_OF_A_PIECE);
      leave = turn.leave;
      await turn.begun;
      if (!response.destroyed) await work();
    }
    body.giveBack();
  }

  /** Waits until the whole body is there. Says whether its sender is, too. */
  private async receive(request: IncomingMessage, response: ServerResponse, body: Body): Promise<boolean> {
    const { length: longest } = LONGEST.find(({ paths }) => paths.test(request.url ?? ''))!;
    let isTooLong = Number(request.headers['content-length'] ?? 0) > longest;
    try {
      if (!isTooLong) {
        for await (const piece of request.iterator({ destroyOnReturn: false }) as AsyncIterable<Buffer>) {
          isTooLong = body.length + piece.length > longest;
          if (isTooLong) break;
          body.add(piece);
          // Whoever sends fast would have all of it taken in at a stretch.
          if (body.isLong) await this.turns.take(body.caller);
        }
      }
    } catch {
      return false;
    }
    if (isTooLong) {
      body.leave();
      await setTimeout(Math.random() * REFUSED_MS);
      // What is still to come would be taken for another request. The SDK waits for ever where the answer is no JSON.
      response.writeHead(413, { Connection: 'close', 'Content-Type': 'application/json' }).end(TOO_LONG);
    }
    return !isTooLong && !response.destroyed;
  }
}
