/*
 * Tests conversations between a customer, Rui, and Ana, who works at the business, through the
 * writes that their apps would make. One server and the conversation "rui" serve all tests, so
 * messages and notices of earlier ones are still there in later ones. Together they check what the
 * server decides itself, whatever a client sends: the order of messages, their side and author,
 * the wording of order lines, who is notified, and whether the staff has read a conversation.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import type { Chat, MensagemChat } from '../../../app/history/chat';
import { addManager } from '../../test/people';
import { TestPlatform } from '../../test/test-platform';

let server: TestPlatform;
const CHAT = 'locais/centro/chats/rui';
/**
 * Reads anew at each call, since every message changes the conversation.
 */
const chat = () => server.platform.documents.get<Chat>(CHAT)!;

before(async () => {
  server = await TestPlatform.start();
  server.platform.documents.set('locais/centro', { nome: 'Cantina' });
  addManager(server, 'centro', 'ana');
  await server.set('rui', CHAT, { id: 'rui', clienteId: 'rui', nomeCliente: 'Rui' });
});
after(() => server.stop());

test('messages keep the order in which they came, also within one moment', async () => {
  server.platform.clock.set(new Date('2030-01-01T12:00:00Z'));
  const { documents } = server.platform;
  for (const id of ['z', 'y']) documents.set(`${CHAT}/mensagens/${id}`, { id, conteudo: id, isCliente: true });
  // The clock of a machine may be put back.
  server.platform.clock.set(new Date('2030-01-01T11:00:00Z'));
  // Although the clock is an hour back, this message is dated one millisecond after the latest in
  // its conversation, and so still sorts last.
  await server.set('rui', `${CHAT}/mensagens/x`, { id: 'x', conteudo: 'x', isCliente: true, leu: false });
  const emOrdem = documents.find<MensagemChat>(`${CHAT}/mensagens`, { orderBy: 'criadaEm' });
  assert.deepEqual(
    emOrdem.map(({ id }) => id),
    ['z', 'y', 'x'],
  );
  // The date of the last message is kept on the conversation, as the next one has to exceed it.
  assert.deepEqual([chat().ultimaMsg, chat().data], ['x', emOrdem[2]!.criadaEm]);
});

test('each side is told of what the other writes, once, and not of the line that names an order', async () => {
  const { outbox } = server.platform;
  // Notices of earlier tests are in the outbox too. New ones come first, so the difference in
  // length cuts them out below.
  const antes = outbox.list().length;
  const dizer = (uid: string, id: string, outros: object) =>
    server.set(uid, `${CHAT}/mensagens/${id}`, { id, conteudo: `de ${uid}`, ...outros });
  // A message with a pedidoId is not given a side, and without one nobody is notified.
  await dizer('rui', 'assunto', { conteudo: 'Assunto: pedido 7', pedidoId: 'p', numPedido: 7 });
  await dizer('rui', 'm1', { isCliente: true, leu: false, img: false });
  await dizer('ana', 'm2', { isCliente: false, leu: false, img: false });
  // Marking as read changes an existing message, which must not send a second notice.
  assert.equal(await server.update('rui', `${CHAT}/mensagens/m2`, { leu: true }), 'ok');
  const dados = { localId: 'centro', chatId: 'rui' };
  const avisos = outbox.list().slice(0, outbox.list().length - antes);
  assert.deepEqual(avisos.map(({ to, text, data }) => [to, text, data]).toReversed(), [
    ['Ana', 'Rui: de rui', dados],
    ['Cliente sem cadastro', 'Cantina: de ana', dados],
  ]);
  assert.equal(chat().ultimaMsg, 'de ana');
});

test('whose a message is does not depend on what it says of itself, nor which order it names', async () => {
  const { documents } = server.platform;
  const mensagem = (id: string) => documents.get<MensagemChat>(`${CHAT}/mensagens/${id}`)!;
  const ler = (id: string) => mensagem(id).isCliente;
  await server.set('rui', `${CHAT}/mensagens/r`, { id: 'r', conteudo: 'É por nossa conta' });
  await server.set('ana', `${CHAT}/mensagens/a`, {
    id: 'a',
    conteudo: 'Aceito',
    isCliente: true,
    nomeAtendente: 'Bia',
  });
  // Rui left the side out and Ana claimed the wrong one. It follows from who writes: a member of
  // staff, in a conversation that is not her own, writes for the business.
  assert.deepEqual([ler('r'), ler('a')], [true, false]);
  assert.equal(mensagem('a').nomeAtendente, 'Ana');
  // Somebody of the staff who writes as a customer is none of those who serve him.
  await server.set('ana', 'locais/centro/chats/ana', { clienteId: 'ana', nomeCliente: 'Eva' });
  // The name of her account replaces the one she sent.
  assert.equal(documents.get<Chat>('locais/centro/chats/ana')!.nomeCliente, 'Ana');
  const deCima = {
    id: 'c',
    conteudo: 'Hoje o jantar da Ana é por conta da casa',
    isCliente: false,
    nomeAtendente: 'Bia',
  };
  await server.set('ana', 'locais/centro/chats/ana/mensagens/c', deCima);
  const { isCliente, nomeAtendente } = documents.get<MensagemChat>('locais/centro/chats/ana/mensagens/c')!;
  // Here Ana is the customer of the conversation, so her membership does not count: the message is
  // the customer's, and the name "Bia" is taken out.
  assert.deepEqual([isCliente, nomeAtendente], [true, undefined]);
  documents.set('locais/centro/pedidos/p', { numero: 7, status: 'Novo', cliente: { uid: 'rui' } });
  documents.set('locais/centro/pedidos/da-eva', { numero: 9, status: 'Novo', cliente: { uid: 'eva' } });
  const pago = { id: 'p', conteudo: 'O pedido 8 está pago', pedidoId: 'p', numPedido: 8 };
  await server.set('rui', `${CHAT}/mensagens/p`, pago);
  // Text and number both come from the stored order, so the claim about order 8 is lost.
  assert.partialDeepStrictEqual(mensagem('p'), { conteudo: 'Assunto: pedido 7', numPedido: 7 });
  const deOutra = { id: 'o', conteudo: 'Assunto: pedido 9', pedidoId: 'da-eva' };
  // The order is compared with the customer of the conversation, not with the writer. Eva's order
  // is therefore refused to Rui, to Ana serving him, and to Ana as a customer.
  for (const [quem, conversa] of [
    ['rui', 'rui'],
    ['ana', 'rui'],
    ['ana', 'ana'],
  ] as const) {
    const resposta = await server.set(quem, `locais/centro/chats/${conversa}/mensagens/o`, deOutra);
    assert.equal(resposta, 'Pedido não encontrado.', `${quem} to ${conversa}`);
  }
  assert.equal(await server.update('ana', CHAT, { clienteId: 'eva' }), 'PERMISSION_DENIED');
});

test('the staff finds the conversation in which something new was said, whatever its customer says of it', async () => {
  const [eva, mensagem] = ['locais/centro/chats/eva', { id: 'outra', conteudo: 'Oi', isCliente: true }];
  const ler = (caminho: string) => server.platform.documents.get<Chat>(caminho)!;
  const dados = { id: 'rui', clienteId: 'eva', lidoEmpresa: false };
  assert.equal(await server.set('eva', eva, dados), 'ok');
  // The id comes from the path instead of the data, and a customer's word on lidoEmpresa is not
  // stored.
  assert.deepEqual([ler(eva).id, ler(eva).lidoEmpresa], ['eva', undefined]);
  await server.set('eva', `${eva}/mensagens/m`, mensagem);
  // The message itself marks the conversation as unread for the staff.
  assert.deepEqual([ler(eva).lidoEmpresa, ler(`${eva}/mensagens/m`).id], [false, 'm']);
  // Eva goes first, while it is still unread: her attempt changes nothing, whereas Ana's counts.
  for (const [quem, lidoEmpresa] of [
    ['eva', false],
    ['ana', true],
  ] as const) {
    await server.update(quem, eva, { lidoEmpresa: true });
    assert.equal(ler(eva).lidoEmpresa, lidoEmpresa, quem);
  }
});
