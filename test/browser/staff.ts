import { expect, type APIRequestContext } from '@playwright/test';
import { toFields, type Data } from '../../platform/business/frame/plain-values';
import { DEMO_PASSWORD } from './people';

/** Changes a document of the demonstration's first unit, as its manager would on another device. */
export async function changeDocument(request: APIRequestContext, path: string, changes: Data): Promise<void> {
  const signIn = await request.post('/identitytoolkit.googleapis.com/v1/accounts:signInWithPassword?key=local', {
    data: { email: 'ana@cantina.com', password: DEMO_PASSWORD, returnSecureToken: true },
  });
  const { idToken } = (await signIn.json()) as { idToken: string };
  const name = `projects/local/databases/(default)/documents/locais/centro/${path}`;
  const update = { update: { name, fields: toFields(changes) }, updateMask: { fieldPaths: Object.keys(changes) } };
  const commit = await request.post('/v1/projects/local/databases/(default)/documents:commit', {
    headers: { Authorization: `Bearer ${idToken}` },
    data: { writes: [update] },
  });
  expect(commit.ok(), await commit.text()).toBe(true);
}
