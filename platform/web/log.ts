import { AsyncLocalStorage } from 'node:async_hooks';
import type { IncomingMessage } from 'node:http';

/** Names the person of an identity token, if it is one. */
type Identify = (token: string) => { uid: string } | null;

const current = new AsyncLocalStorage<() => string>();

/** Whatever the work reports says which request it was, and whose. The query stays out: it may hold a key. */
export function during(request: IncomingMessage, identify: Identify, work: () => void): void {
  current.run(() => {
    const token = request.headers.authorization?.replace(/^(Bearer|Firebase) /, '');
    const person = token && identify(token)?.uid;
    return `${request.method} ${request.url?.split('?')[0]} ${person || 'nobody signed in'}\n`;
  }, work);
}

/** From now on every warning and error begins with the time, and with the request that led to it. */
export function keepLog(): void {
  // Once nobody reads it any more, that itself must not be reported.
  for (const stream of [process.stdout, process.stderr]) stream.on('error', () => {});
  for (const level of ['warn', 'error'] as const) {
    const write = console[level].bind(console);
    console[level] = (...what: unknown[]) =>
      write(
        new Date().toLocaleString('sv', { dateStyle: 'short', timeStyle: 'long' }),
        current.getStore()?.() ?? '',
        ...what,
      );
  }
}
