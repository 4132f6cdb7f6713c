import { promisify } from 'node:util';
import { gzip } from 'node:zlib';
import type { Context } from 'hono';

/** A text that is made once and sent to many. */
export interface ReadyText {
  text: string;
  compressed: Uint8Array<ArrayBuffer>;
}

export async function makeReady(text: string): Promise<ReadyText> {
  return { text, compressed: new Uint8Array(await promisify(gzip)(text)) };
}

/** Nobody keeps it: it holds what was right a moment ago. */
export function sendReady(c: Context, { text, compressed }: ReadyText, type: string): Response {
  c.header('Cache-Control', 'no-store');
  c.header('Content-Type', `${type}; charset=utf-8`);
  c.header('Vary', 'Accept-Encoding', { append: true });
  if (!c.req.header('Accept-Encoding')?.includes('gzip')) return c.body(text);
  c.header('Content-Encoding', 'gzip');
  return c.body(compressed);
}
