/*
 * Exercises the sign-in by menu link from sending to opening, on one server that all the tests
 * share. `enviar` has the platform send a link and reads its token back from the outbox, and
 * `abrir` exchanges it for a custom token and names the account that this opens. Documents,
 * accounts and the clock carry over from test to test, so each test uses phone numbers of its own,
 * and the first one leaves the clock 31 days ahead.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { addManager } from '../../test/people';
import { TestPlatform } from '../../test/test-platform';
import { enviarLinkDoCardapio } from './link-do-whatsapp';

const HORA_MS = 3600 * 1000;
let server: TestPlatform;

before(async () => {
  server = await TestPlatform.start();
  server.platform.documents.set('locais/centro', { id: 'centro' });
});

after(() => server.stop());

/** Sends a link to the number and gives what opening it needs. */
function enviar(wpp: string) {
  enviarLinkDoCardapio(server.platform, 'centro', wpp, 'Rui');
  // The token is the last segment of the address with which the text ends. The link's document may
  // lack a `uid`, where it opens no account.
  const tokenWhatsAppId = /\/(\w+)$/.exec(server.platform.outbox.list()[0].text)![1];
  const caminho = `locais/centro/tokens_whatsapp/${tokenWhatsAppId}`;
  const { uid } = server.platform.documents.get<{ uid: string }>(caminho)!;
  return { tokenWhatsAppId, uid, caminho };
}

async function abrir(
  { tokenWhatsAppId, uid }: { tokenWhatsAppId: string; uid: string },
  fingerprint: string | number = 'celular',
) {
  const corpo = { uid, tokenWhatsAppId, localId: 'centro', fingerprint };
  const { answer } = await server.call('POST', '/api/login-automatico/confirmar', corpo);
  // A refused link still gets an ordinary answer, so a refusal shows as an undefined account and
  // not as an error.
  const conta = server.platform.tokens.open('custom', answer['token'] as string)?.['uid'];
  return [conta, answer['prazoExcedido']];
}

test('a link opens the account of its customer, on one device, and asks after a day', async () => {
  const link = enviar('4188880000');
  // The eight digits after the area code are a mobile number in the old form: 8888-0000 becomes
  // 98888-0000.
  assert.equal(server.platform.documents.get(`locais/centro/usuarios/${link.uid}`)?.['celular'], '(41) 98888-0000');
  assert.deepEqual(await abrir(link), [link.uid, false]);
  // The first opening has tied the link to 'celular'. The number 12345 is compared as text, and
  // differs.
  assert.deepEqual(await abrir(link, 12345), [undefined, false]);
  const agora = server.platform.clock.now().getTime();
  // 25 hours are past the day after which the app asks, but within the 30 days of the link. At 31
  // days it is refused, and a refusal gives false for the question as well.
  server.platform.clock.set(new Date(agora + 25 * HORA_MS));
  assert.deepEqual(await abrir(link), [link.uid, true]);
  server.platform.clock.set(new Date(agora + 31 * 24 * HORA_MS));
  assert.deepEqual(await abrir(link), [undefined, false]);
});

test('no link signs anybody in as staff, or as a customer whom it was not sent to', async () => {
  const { documents } = server.platform;
  const link = enviar('41977770000');
  documents.set('locais/centro/usuarios/ana', { tipo: 'Gerência', empresa: true, celular: '(41) 97777-0000' });
  documents.set('locais/centro/usuarios/eva', { tipo: 'Cliente', celular: '(41) 96666-0000' });
  // The first try asks for an account that the link does not name. Then the link itself is
  // rewritten to name it, and that must not help either.
  for (const uid of ['ana', 'eva']) {
    assert.deepEqual(await abrir({ ...link, uid }), [undefined, false]);
    documents.update(link.caminho, { uid });
    assert.deepEqual(await abrir({ ...link, uid }), [undefined, false], uid);
  }
});

test('a landline is not the mobile phone that has one digit more', () => {
  const mobile = server.platform.accounts.create({ phone: '+5541933330000' });
  const link = enviar('4133330000');
  assert.notEqual(link.uid, mobile.uid);
  assert.equal(server.platform.documents.get(`locais/centro/usuarios/${link.uid}`)?.['celular'], '(41) 3333-0000');
});

test('a customer who signs in by e-mail gets the link too, and stays one customer', () => {
  const { documents } = server.platform;
  const eva = { uid: 'eva', tipo: 'Cliente', celular: '(41) 95555-0000' };
  documents.set('locais/centro/usuarios/eva', eva);
  // Her document has a `uid` but no account has her phone number, so the link is made without an
  // account and no second customer appears.
  const { caminho, uid } = enviar('41955550000');
  assert.deepEqual([uid, documents.get(caminho)!['gerouCadastro']], [undefined, false]);
  assert.equal(documents.find('locais/centro/usuarios', { where: { celular: eva.celular } }).length, 1);
});

test('a customer whose document is deleted comes back as the same, but without credit', async () => {
  const { documents } = server.platform;
  addManager(server, 'centro', 'gil');
  const caminho = `locais/centro/usuarios/${enviar('41944440000').uid}`;
  const situacao = { fidelidadeBloqueada: true, permiteVendaPrazo: true };
  documents.update(caminho, situacao);
  // First the customer deletes his own document, then the manager does. The account is still found
  // by its phone number, so the new document gets the same path. The block on his loyalty points
  // must outlast this, the permission to buy on credit must not.
  for (const quem of [caminho.split('/').at(-1)!, 'gil']) {
    assert.equal(await server.remove(quem, caminho), 'ok');
    enviar('41944440000');
    assert.partialDeepStrictEqual(documents.get(caminho), { ...situacao, permiteVendaPrazo: false });
  }
});
