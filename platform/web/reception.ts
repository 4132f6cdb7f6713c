import type { IncomingMessage, ServerResponse } from 'node:http';
import { getRequestListener } from '@hono/node-server';
import type { Hono } from 'hono';
import type { Authenticator } from '../auth/identity';
import type { Config } from '../config';
import { Bodies } from './bodies';
import { findAddress, machineAt, watchProxy } from './caller';
import { allowOrigin } from './cors';
import { during } from './log';
import type { Turns } from './turns';

interface Reception {
  routes: Hono;
  turns: Turns;
  authenticate: Authenticator;
  setHeaders(response: ServerResponse): void;
  /** For whom the time counts that a request takes. */
  callerOf(request: IncomingMessage, machine: string): string;
}

/** Takes requests in, and leads each to its route when it is its caller's turn. */
export function receiveRequests(
  config: Config,
  { routes, turns, authenticate, setHeaders, callerOf }: Reception,
): (request: IncomingMessage, response: ServerResponse) => void {
  const { origins, proxies } = config;
  const checkProxy = watchProxy(config);
  const answer = getRequestListener((request, env) =>
    routes.fetch(request, { ...env, address: findAddress(env.incoming as IncomingMessage, proxies) }),
  );
  const bodies = new Bodies(turns);
  return (request, response) => {
    // Unheard, an answer that comes too late would end the server.
    response.on('error', console.error);
    setHeaders(response);
    if (!allowOrigin(request, response, origins)) return;
    during(request, authenticate, () => {
      checkProxy(request);
      const caller = callerOf(request, machineAt(findAddress(request, proxies)));
      void bodies.during(request, response, caller, () => answer(request, response));
    });
  };
}
