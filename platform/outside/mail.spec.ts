import assert from 'node:assert/strict';
import { test } from 'node:test';
import { eventually } from '../test/eventually';
import { startMailServer } from '../test/mail-server';
import { addManager } from '../test/people';
import { TestPlatform } from '../test/test-platform';

const forget = async (server: TestPlatform, email: string) => {
  const path = '/identitytoolkit.googleapis.com/v1/accounts:sendOobCode';
  const { answer } = await server.call('POST', path, { requestType: 'PASSWORD_RESET', email });
  return (answer['error'] as { message: string } | undefined)?.message;
};

test('links for a new password and invitations reach their people by the mail server, at its next try', async (t) => {
  const mailServer = await startMailServer();
  const { mail, letters } = mailServer;
  const server = await TestPlatform.start({ mail });
  const { accounts, clock, documents, outbox, timetable } = server.platform;
  timetable.start();
  documents.set('locais/centro', { id: 'centro', nome: 'Pastelaria da Lu' });
  addManager(server, 'centro', 'ana');
  accounts.create({ email: 'rui@loja.com' });
  const letterTo = (person: string) =>
    eventually(() => {
      const letter = letters.find((letter) => letter.startsWith(person));
      assert.ok(letter);
      // Long lines are broken for the way.
      return letter.replaceAll('=\r\n', '').replaceAll('=3D', '=');
    });
  try {
    mailServer.busy = { tries: 0 };
    const { mock: told } = t.mock.method(console, 'error', () => {});
    assert.equal(await forget(server, 'rui@loja.com'), undefined);
    await eventually(() => assert.match(String(told.calls[0]?.arguments), /mail to …@loja.com was not sent/));
    assert.equal(mailServer.busy.tries, 1);
    mailServer.busy = undefined;
    clock.set(new Date(Date.now() + 2 * 60_000));
    const letter = await letterTo('rui@loja.com');
    assert.match(letter, /From: Pastelaria da Lu <lu@loja.com>/);
    assert.equal((await fetch(/http\S+nova-senha\S+/.exec(letter)![0])).status, 200);

    const usuario = { nome: 'Caio', email: 'caio@loja.com', tipo: 'Garçom' };
    await server.call('POST', '/api/usuarios', { local: 'centro', senha: 'segredo1', usuario }, 'ana');
    assert.match(await letterTo('caio@loja.com'), /nova-senha\?codigo=/);
    // Whoever may read the server's own page finds no links there.
    assert.deepEqual(outbox.list(), []);
  } finally {
    await server.stop();
    mailServer.stop();
  }
});

test('without a mail server nobody is told of a mail', async () => {
  const server = await TestPlatform.start();
  server.platform.accounts.create({ email: 'rui@loja.com' });
  assert.equal(await forget(server, 'rui@loja.com'), 'MAIL_NOT_AVAILABLE');
  assert.equal(await forget(server, 'ninguem@loja.com'), 'MAIL_NOT_AVAILABLE');
  await server.stop();
});
