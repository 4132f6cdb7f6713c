import { Hono } from 'hono';
import { escolherLocal } from '../../app/core/business-document/escolher-local';
import type { Documents } from '../business/frame/documents';
import { makeReady, sendReady, type ReadyText } from '../web/ready-text';
import type { FirstDocuments } from './first-documents';

/** What the server sends along with the app's page, so that a visitor sees the menu sooner. */
export function storefrontRoutes(documents: Documents, first: FirstDocuments): Hono {
  const bundles = new Map<string | undefined, Promise<ReadyText>>();
  first.onChange(() => bundles.clear());

  return new Hono().get('/primeiros-documentos', async (c) => {
    const { caminho = '', salvo = null, equipe } = c.req.query();
    const local = equipe ? undefined : escolherLocal(documents.find('locais'), caminho, salvo)?.id;
    if (!bundles.has(local)) bundles.set(local, makeReady(first.bundle(local)));
    return sendReady(c, await bundles.get(local)!, 'text/plain');
  });
}
