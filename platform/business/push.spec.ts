/*
 * Runs the push notices against a whole test platform, reading them back from its outbox, which
 * lists the newest first. The tests share one server and one outbox and run in order, so the
 * second filters by text to leave out what the first has sent.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { eventually } from '../test/eventually';
import { TestPlatform } from '../test/test-platform';

let server: TestPlatform;

before(async () => {
  server = await TestPlatform.start();
  const { documents, timetable } = server.platform;
  timetable.start();
  documents.set('locais/centro/usuarios/ana', { nome: 'Ana', tipo: 'Gerência', empresa: true });
  documents.set('locais/centro/usuarios/rui', { nome: 'Rui', tipo: 'Cliente', qntPedidos: 3 });
  documents.set('locais/centro/usuarios/leo', { nome: 'Leo', tipo: 'Cliente', recebeMensagens: false });
  documents.set('locais/centro/usuarios/eva', { nome: 'Eva', device: { isApp: false } });
  documents.set('locais/centro/tokens/rui', { token: 't1' });
  documents.set('locais/centro/tokens/visitante', { token: 't2', semCadastro: true, nuncaPediu: true });
});

after(() => server.stop());

test('it is known whom a push reaches, and it carries what the app needs to open its screen', () => {
  const { outbox, push } = server.platform;
  const aviso = { title: 'Cantina', body: 'Seu pedido saiu para entrega.', tipo: 'pedido', pedido_id: 'p1' } as const;
  push.enviar('centro', 'rui', aviso);
  // Rui has a token and Eva a `device`, whose mere presence counts, even with `isApp` false. Ana
  // has neither.
  assert.deepEqual(
    ['rui', 'ana', 'eva'].map((uid) => push.alcanca('centro', uid)),
    [true, false, true],
  );
  const { to, text, data } = outbox.list()[0];
  assert.deepEqual([to, text], ['Rui', 'Cantina: Seu pedido saiu para entrega.']);
  // `localId` is added on the way, while title and body go into the text and are left out of the
  // data.
  assert.deepEqual(data, { localId: 'centro', tipo: 'pedido', pedido_id: 'p1' });
});

test('staff and customers are told apart, and devices without an account hear of offers too, and who wants none does not', async () => {
  const { outbox, push } = server.platform;
  const aviso = { title: 'Cantina', body: 'Olá' };
  const enviados = () => outbox.list().filter(({ text }) => text === 'Cantina: Olá');
  push.enviarAEquipe('centro', aviso);
  assert.deepEqual(
    enviados().map(({ to }) => to),
    ['Ana'],
  );
  push.enviarAosClientes('centro', aviso);
  // Offers go out by sweeps, after the call has returned, hence the waiting. Leo has refused
  // messages and Eva has no `tipo`, so neither is in the list.
  await eventually(() =>
    assert.deepEqual(
      enviados().map(({ to }) => to),
      ['Cliente sem cadastro', 'Rui', 'Ana'],
    ),
  );
  push.enviarAosClientes('centro', { title: 'Cantina', body: 'Só no primeiro pedido', soNovos: true });
  await eventually(() => assert.match(outbox.list()[0]!.text, /primeiro pedido/));
  // Rui has ordered three times. That the entry before is still the earlier offer shows that he
  // was passed over.
  assert.deepEqual([outbox.list()[0]!.to, outbox.list()[1]!.text], ['Cliente sem cadastro', 'Cantina: Olá']);
});
