import { Hono, type Context } from 'hono';
import { vemDeUmaMesa } from '../../app/accounts/primeira-pagina';
import { escolherLocal } from '../../app/core/business-document/escolher-local';
import { pedeLoginDaEmpresa } from '../../app/shell/pede-login-da-empresa';
import type { Documents } from '../business/frame/documents';
import { makeReady, sendReady, type ReadyText } from '../web/ready-text';
import type { Drawings } from './drawings';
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

/** The app's page with the menu that its visitor will see; undefined when that is not known. */
export function drawnPage(documents: Documents, drawings: Drawings) {
  return async (c: Context, version: string): Promise<Response | undefined> => {
    const { pathname, search } = new URL(c.req.url);
    if (pedeLoginDaEmpresa({ search, hash: '' }) || vemDeUmaMesa({ search })) return undefined;
    const local = escolherLocal(documents.find('locais'), pathname, null)?.id;
    return local ? sendReady(c, await drawings.of(local, version), 'text/html') : undefined;
  };
}
