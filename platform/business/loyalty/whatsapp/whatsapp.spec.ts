/*
 * Runs the bot and the unasked notices against a test platform: messages go in through responder
 * or document changes, and what is sent is read from the platform's outbox. All tests share one
 * server and its documents; before each, the clock goes back to the same morning and the shop and
 * its Friday hours are written anew. Each test keeps apart from the others by writing as a
 * customer with a new number. The notices follow from writes to an order, the reminder from
 * running the timetable by hand.
 */
import assert from 'node:assert/strict';
import { after, before, beforeEach, test } from 'node:test';
import { orderOf } from '../../../test/orders';
import { TestPlatform } from '../../../test/test-platform';
import type { Data } from '../../frame/plain-values';
import { responder } from './bot';

/** A Friday, at nine in the morning. */
const MANHA = new Date('2027-03-05T12:00:00Z');
const HORA_MS = 3600 * 1000;
let server: TestPlatform;
/**
 * Counts up through all the tests and is not set back, so no customer inherits greetings, limits
 * or orders from an earlier one.
 */
let numero = 41_900_000_000;

before(async () => (server = await TestPlatform.start()));
after(() => server.stop());

beforeEach(() => {
  server.platform.clock.set(MANHA);
  abrir({ ativadoBot: true });
  const { documents } = server.platform;
  // The shop opens at 18:00 and the clock stands at nine, so it is closed, and opens later the
  // same day.
  const horariosDia = [{ id: 'h', aberto: true, inicio: '18:00', termino: '23:00' }];
  const sexta = { id: 'sex', numeroDaSemana: 6, diaDaSemana: 'Sexta-feira', aberto: true, horariosDia };
  documents.set('locais/centro/dias_funcionamento/sex', sexta);
});

function abrir(whatsAppConfig: Data): void {
  server.platform.documents.set('locais/centro', { id: 'centro', nome: 'Cantina', config: { whatsAppConfig } });
}

/** Somebody new who writes to the business. */
function cliente() {
  const wpp = String(++numero);
  // Brings the bare digits into the form in which the outbox and the orders hold a number:
  // 41900000001 becomes (41) 90000-0001.
  const para = wpp.replace(/^(..)(.{5})/, '($1) $2-');
  const recebidas = () =>
    server.platform.outbox
      .list()
      .filter(({ to }) => to === para)
      .map(({ text }) => text)
      .reverse();
  /** Gives the answers. */
  const escrever = (texto: string) => {
    // The count taken beforehand cuts off what had been sent already. This needs the oldest
    // message first, which is why recebidas turns the outbox's list round.
    const antes = recebidas().length;
    assert.ok(responder(server.platform, { local: 'centro', wpp, nome: 'Rui Lima' }, texto));
    return recebidas().slice(antes);
  };
  return { para, recebidas, escrever };
}

test('the bot greets once, tells the hours, and sends the menu a limited number of times', () => {
  const { clock, documents } = server.platform;
  const { escrever } = cliente();
  assert.match(escrever('Oi').join('\n'), /^Olá, bom dia\nBem-vindo/);
  assert.deepEqual(escrever('Que horas vocês abrem?'), [
    'Nosso horário de funcionamento:\nSexta-feira: 18:00 às 23:00',
    'Não estamos funcionando neste momento, vamos abrir hoje - 18:00',
  ]);
  // From here the business has its own text for this subject, with an idle time of one hour.
  const assunto = { id: 'h', referenciaId: 'HorarioFuncionamento', ativado: true, tempoOcioso: '01:00' };
  documents.set('locais/centro/bot_whatsapp/h', assunto);
  documents.set('locais/centro/bot_whatsapp/h/respostas/1', { id: '1', ordem: 1, mensagem: 'Todo dia, {{nome}}!' });
  // Asked again within that hour, the bot gives one answer instead of the two above. After 1.1
  // hours the idle time is over, and the business's own text comes first.
  assert.equal(escrever('horário?').length, 1);
  clock.set(new Date(MANHA.getTime() + 1.1 * HORA_MS));
  assert.equal(escrever('horário?')[0], 'Todo dia, Rui!');

  const links = Array.from({ length: 7 }, () => escrever('cardápio')).flat();
  // Seven requests bring five links, as the shop's config sets no limit of its own here.
  assert.equal(links.length, 5);
  // The last part of the link is the id of a stored token, so the link can be traced back to a
  // document.
  const token = /http\S+\/(\w+)/.exec(links[0]!)![1];
  assert.ok(documents.get(`locais/centro/tokens_whatsapp/${token}`));
});

test('the bot knows the order of somebody without an account, and the programme that the business has', () => {
  const { documents } = server.platform;
  const { escrever, para } = cliente();
  escrever('Oi');
  assert.match(escrever('Cadê meu pedido?')[0]!, /entre em contato/);
  // No user document exists for this customer; the telephone number in the order is all that ties
  // it to him.
  const pedido = { numero: 7, status: 'Saiu para entrega', cliente: { celular: para }, produtos: [], valor_total: 10 };
  documents.set('locais/centro/pedidos/sem-conta', pedido);
  assert.match(escrever('Cadê meu pedido?')[0]!, /saiu para entrega/);
  // A programme that rewards products makes emVezDoInicial replace the usual explanation with one
  // built from these numbers, 10 and 1.
  const fidelidade = { on: true, tipo: 'produto', qntProdutos: 10, qntProdutosParaGanhar: 1 };
  documents.update('locais/centro', { fidelidade });
  assert.match(escrever('Como funciona a fidelidade?')[0]!, /^Compre 10 produtos e ganhe 1 produto/);
  assert.match(escrever('vocês têm app?').join(), /^Não precisa baixar nada.*\n?.*http\S+$/);
});

test('a customer calls off his order by WhatsApp until it is confirmed', () => {
  const { documents } = server.platform;
  const { escrever, para } = cliente();
  documents.set('locais/centro/usuarios/ana', { nome: 'Ana', tipo: 'Gerência', empresa: true });
  escrever('Oi');
  // There is no account yet, so the name is the first word of 'Rui Lima', which came with the
  // message.
  assert.match(escrever('quero cancelar')[0]!, /^Rui, não encontrei nenhum pedido/);
  documents.set('locais/centro/usuarios/rui', { uid: 'rui', nome: 'Rui', tipo: 'Cliente', celular: para });
  const rui = { uid: 'rui', nome: 'Rui' };
  const pedido = { ...orderOf('rui', 10), status: 'Novo', cliente: rui };
  const status = () => documents.get('locais/centro/pedidos/p1')!['status'];
  documents.set('locais/centro/pedidos/p1', pedido);
  assert.match(escrever('quero cancelar')[0]!, /Seu último pedido é o nº \d/);
  escrever('Não, deixa');
  // The refusal has ended the question, so a later yes has nothing to confirm and the order stays
  // as it was.
  escrever('Sim');
  assert.equal(status(), 'Novo');
  // The kitchen has begun, or the drawer would give back what he has paid there.
  for (const mudanca of [{ status: 'Confirmado' }, { pago: true, forma_pagamento: 'Dinheiro' }]) {
    // The question is put while the order can still be cancelled, and the change comes before the
    // yes: the bot must look at the order again when the answer arrives.
    escrever('quero cancelar');
    documents.update('locais/centro/pedidos/p1', mudanca);
    assert.match(escrever('Sim')[0]!, /não podem ser cancelados/);
    documents.update('locais/centro/pedidos/p1', { status: 'Novo', pago: false });
  }
  escrever('quero cancelar');
  assert.match(escrever('Sim')[0]!, /^Fiz o cancelamento/);
  assert.equal(status(), 'Cancelado');
  assert.ok(server.platform.outbox.list().some(({ text }) => /Rui cancelou o pedido \d/.test(text)));
});

test('customers hear how their order is going, each step once, as far as the business wants it', () => {
  const { documents } = server.platform;
  // Stores an order for a new customer, takes it through its steps and counts what he was sent.
  // Each call needs an id of its own, because the notices already given are remembered by the
  // order's path.
  const pedir = (id: string, dados: Data) => {
    const { para, recebidas } = cliente();
    const comum = { status: 'Novo', cliente_solicitou: true, produtos: [], valor_total: 10 };
    documents.set(`locais/centro/pedidos/${id}`, { ...comum, ...dados, cliente: { celular: para, nome: 'Eva' } });
    // The second 'Confirmado' is a real change of status, but its notice has gone out before and
    // is not repeated.
    for (const status of ['Confirmado', 'Em andamento', 'Confirmado']) {
      documents.update(`locais/centro/pedidos/${id}`, { status });
    }
    return recebidas().length;
  };
  assert.equal(pedir('a', {}), 0);
  abrir({ ativadoNotificar: true });
  assert.equal(pedir('b', {}), 4);
  assert.equal(pedir('c', { cliente_solicitou: false }), 0);
  // This line has no produto, so summing up the order fails. One message fewer is sent, yet the
  // order and its updates are stored all the same.
  assert.equal(pedir('e', { produtos: [{ estranho: true }] }), 3);
  // An order that the customer did not place himself is announced only with notificarSemUID, which
  // made the difference between 0 above and 4 here.
  abrir({ ativadoNotificar: true, notificarSemUID: true });
  assert.equal(pedir('d', { cliente_solicitou: false }), 4);
});

test('who got the menu as often as he may, and has not ordered, is reminded once, while the shop is open', () => {
  const { clock, documents, timetable } = server.platform;
  // With a limit of 1, a single request for the menu already uses it up.
  abrir({ ativadoBot: true, enviarMsgPerdidos: true, limiteEnvioCardapio: 1 });
  const { escrever, recebidas } = cliente();
  escrever('cardápio');
  const antes = recebidas().length;
  // By its hours the shop would be closed at this time; a shift opened by hand lets it take
  // orders, without which no reminder goes out.
  documents.set('locais/centro/horarios_caixa/t', { id: 't', status: 'Aberto', inicio: MANHA, manual: true });
  timetable.runAll();
  // Straight after the menu it is too early for a reminder. It has come by 2.1 hours, and at 5
  // hours there is still just the one.
  assert.equal(recebidas().length, antes);
  for (const horas of [2.1, 5]) {
    clock.set(new Date(MANHA.getTime() + horas * HORA_MS));
    timetable.runAll();
    assert.equal(recebidas().length, antes + 1);
  }
});
