import { expect, type APIRequestContext } from '@playwright/test';
import { toFields, type Data } from '../../platform/business/frame/plain-values';
import { DEMO_PASSWORD } from './people';

/** Changes a document of the demonstration's first unit, as its manager would on another device. */
export async function changeDocument(request: APIRequestContext, path: string, changes: Data): Promise<void> {
  const name = `projects/local/databases/(default)/documents/locais/centro/${path}`;
  const update = { update: { name, fields: toFields(changes) }, updateMask: { fieldPaths: Object.keys(changes) } };
  const commit = await request.post('/v1/projects/local/databases/(default)/documents:commit', {
    headers: { Authorization: `Bearer ${await managerToken(request)}` },
    data: { writes: [update] },
  });
  expect(commit.ok(), await commit.text()).toBe(true);
}

/** Changes the permissions of a member of the staff, as the staff's editor does. */
export async function changeMenuPermissions(request: APIRequestContext, email: string, menu: string[]): Promise<void> {
  const headers = { Authorization: await managerToken(request) };
  const { localId: uid } = await signIn(request, email);
  const usuario = { uid, email, nome: 'Carla Nunes', tipo: 'Garçom', permissoes: { menu, pedidos: [] } };
  const answer = await request.put('/api/usuarios', { headers, data: { local: 'centro', senha: '', usuario } });
  expect(answer.ok(), await answer.text()).toBe(true);
}

/** The code in the newest message that the shop has sent. */
export async function lastCode(request: APIRequestContext): Promise<string> {
  const outbox = await request.get('/caixa-de-saida', { headers: { Authorization: await managerToken(request) } });
  return /código de acesso é (\d{6})/.exec(await outbox.text())![1]!;
}

/** Has the shop's WhatsApp send somebody the link to the menu; gives its path. */
export async function sendMenuLink(request: APIRequestContext, numero: string, nome: string): Promise<string> {
  const headers = { Authorization: await managerToken(request) };
  await request.post('/caixa-de-saida', { headers, form: { local: 'centro', numero, nome }, maxRedirects: 0 });
  const outbox = await request.get('/caixa-de-saida', { headers });
  return /nosso cardápio: <a href="https?:\/\/[^/]+([^"]+)/.exec(await outbox.text())![1]!;
}

/** Decides as the acquirer of the demonstration: what becomes of the next card payment, or that a PIX was paid. */
export async function playAcquirer(request: APIRequestContext, decision: { proximo: string } | 'pix'): Promise<void> {
  const headers = { Authorization: await managerToken(request) };
  const page = await (await request.get('/adquirente', { headers })).text();
  const form = decision === 'pix' ? { pix: /name="pix" value="(\w+)"/.exec(page)![1]! } : decision;
  await request.post('/adquirente', { headers, form, maxRedirects: 0 });
}

/** What became of a customer's payments by card, the newest first: "paga". */
export async function charges(request: APIRequestContext, customer: string): Promise<(string | undefined)[]> {
  const page = await request.get('/adquirente', { headers: { Authorization: await managerToken(request) } });
  const rows = (await page.text()).split('<tr>').filter((row) => row.includes(`Pedido de ${customer}`));
  return rows.map((row) => /<td>(\w+)<\/td>\s*<\/tr>/.exec(row)?.[1]);
}

async function managerToken(request: APIRequestContext): Promise<string> {
  return (await signIn(request, 'ana@cantina.com')).idToken;
}

async function signIn(request: APIRequestContext, email: string): Promise<{ idToken: string; localId: string }> {
  const answer = await request.post('/identitytoolkit.googleapis.com/v1/accounts:signInWithPassword?key=local', {
    data: { email, password: DEMO_PASSWORD, returnSecureToken: true },
  });
  return (await answer.json()) as { idToken: string; localId: string };
}
