/*
 * Runs the registration and webhook routes against a started platform with one business and one
 * manager. The tests share that platform, and the steps within each build on what the earlier ones
 * stored, so their order matters.
 */
import assert from 'node:assert/strict';
import { readFileSync } from 'node:fs';
import { after, before, test } from 'node:test';
import type { DefNotaFiscal } from '../../../app/core/business-document/def-nota-fiscal';
import { addManager } from '../../test/people';
import { TestPlatform } from '../../test/test-platform';

/**
 * Read as base64, the form in which the route expects it. The path is relative to the directory
 * the tests are started from.
 */
const certificado = readFileSync('test/certificado-a1.pfx', 'base64');
let server: TestPlatform;

before(async () => {
  server = await TestPlatform.start();
  server.platform.documents.set('locais/centro', { id: 'centro', defNotaFiscal: { emiteNf: true } });
  addManager(server, 'centro', 'ana');
});

after(() => server.stop());

const guardada = () => server.platform.documents.get<{ defNotaFiscal: DefNotaFiscal }>('locais/centro')!.defNotaFiscal;

/**
 * Answers the stored id on success and the message on refusal, so one comparison covers either
 * outcome.
 */
async function cadastrar(dados: object, uid = 'ana'): Promise<unknown> {
  const pedido = { localId: 'centro', def: {}, plano: null, ...dados };
  const { status, answer } = await server.call('POST', '/api/nfce/empresa', pedido, uid);
  return status === 200 ? guardada().idFocusNFe : answer['msg'];
}

test('a business is registered with a certificate that opens, of which nothing is kept', async () => {
  // Without a certificate the call succeeds, yet the business gets no id.
  assert.equal(await cadastrar({}), undefined);
  assert.equal(await cadastrar({ certificado, senha: 'errada' }), 'A senha do certificado está incorreta.');
  assert.equal(await cadastrar({ certificado: 'AAAA', senha: 'cantina' }), 'Este arquivo não é um certificado A1.');
  // The certificate is good here; it is the user, who was not added as a manager, that gets
  // refused.
  assert.match(String(await cadastrar({ certificado, senha: 'cantina' }, 'rui')), /equipe/);
  const id = await cadastrar({ certificado, senha: 'cantina' });
  assert.ok(id);
  // Registering again keeps the id of the first time.
  assert.equal(await cadastrar({ certificado, senha: 'cantina' }), id);
  // Comparing the whole settings shows that neither certificate nor password was stored with them.
  assert.deepEqual(guardada(), { emiteNf: true, idFocusNFe: id });
});

test('the provider tells once what becomes of an NF-e', async () => {
  // Asked for twice, stored once.
  for (let i = 0; i < 2; i++) await server.call('POST', '/api/nfce/webhook/nfe/criar/centro', {}, 'ana');
  assert.deepEqual(guardada().hooks, [{ evento: 'nfe' }]);
  await server.call('DELETE', '/api/nfce/webhook/nfe/remover/centro', undefined, 'ana');
  const { answer } = await server.call('GET', '/api/nfce/webhook/listar/centro', undefined, 'ana');
  assert.deepEqual(answer, { hooks: [] });
});
