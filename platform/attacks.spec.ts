/*
 * Sends writes and calls to a running test server in the name of customers, staff and visitors,
 * and checks both the answer and what is stored afterwards. Calls through server.set, update and
 * remove go through the rules and answer with 'ok', DENIED or a message for the user, while
 * server.platform.documents reaches the store directly and serves to prepare or inspect it. The
 * tests share one server and its clock, and they build on each other: coupons, orders, users and
 * the advanced time of one are still there in the next. So they have to run in the order in which
 * they stand.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { LIMITS } from './limits';
import { CREDENCIAIS } from './outside/acquirer/adquirente';
import { chaveDaConfiguracao } from './stock/configuracao-guardada';
import { askForPix, lineOf, openTomorrow, orderOf, startKitchen } from './test/orders';
import { addStock } from './test/stock';
import type { Data } from './business/frame/plain-values';
import type { TestPlatform } from './test/test-platform';

/**
 * The answer to a write that is refused without an explanation. Where the user gets a reason to
 * read, the tests match a part of that message instead, so the two kinds of refusal are told
 * apart.
 */
const DENIED = 'PERMISSION_DENIED';
let server: TestPlatform;

before(async () => {
  server = await startKitchen({ nome: 'Cantina' });
  const { documents } = server.platform;
  // He sees the orders but has none of the rights to act on them. Several tests below rest on this
  // difference between him and lia.
  const permissoes = { menu: ['Pedidos'], pedidos: [] };
  documents.set('locais/centro/usuarios/caio', { uid: 'caio', empresa: true, tipo: 'Garçom', permissoes });
  // She may enter, confirm and finish orders and look after the team, yet her tipo is that of a
  // waiter. What she is refused below is therefore refused to somebody who has quite a few rights.
  const doGarcom = { menu: ['Pedidos', 'Equipe'], pedidos: ['Cadastrar', 'Confirmar', 'Finalizar'] };
  documents.set('locais/centro/usuarios/lia', { uid: 'lia', empresa: true, tipo: 'Garçom', permissoes: doGarcom });
});

after(() => server.stop());

// The trick lies in the path: a collection called usuarios below his own alerts looks like the
// staff of a business whose id has slashes in it. Both the write and the calls that take such an
// id have to turn it down.
test('nobody makes himself a manager of a business that he thinks up', async () => {
  const rights = { uid: 'caio', empresa: true, tipo: 'Gerência', permissoes: { menu: ['Equipe'], pedidos: [] } };
  // Writing below his own alerts is allowed as such. This shows that the refusal which follows is
  // about the collection usuarios and not about the whole branch.
  assert.equal(await server.set('caio', 'locais/centro/alertas/caio/pedidos/p1', { tocou: true }), 'ok');
  assert.equal(await server.set('caio', 'locais/centro/alertas/caio/usuarios/caio', rights), DENIED);
  // As if an older server had let it in.
  server.platform.documents.set('locais/centro/alertas/caio/usuarios/caio', rights);
  // Put between locais/ and /usuarios/caio, this id gives exactly the path stored above, where he
  // stands as a manager. A server that took the id as it comes would find those rights and believe
  // them.
  const local = 'centro/alertas/caio';
  const usuario = { nome: 'Zé', email: 'ze@cantina.com', tipo: 'Gerência' };
  const { status, answer } = await server.call('POST', '/api/usuarios', { local, senha: 'segredo1', usuario }, 'caio');
  assert.deepEqual([status, answer], [400, { msg: 'Dados incorretos: local.' }]);
  const gratis = { gratis: true, porKm: false };
  // Encoding turns the slashes into %2F, so that the whole id arrives as one segment of the
  // address. Left as they are, they would make it a different route, and the 404 would prove
  // nothing about the id.
  const taxas = `/api/locais/${encodeURIComponent(local)}/entrega-gratis`;
  assert.equal((await server.call('PUT', taxas, gratis, 'caio')).status, 404);
});

// Each attempt is a request that costs little to send but could cost much to answer. One process
// serves everybody, so long work on one request keeps all the others waiting.
test('no single call holds up everybody else', async () => {
  const database = 'projects/local/databases/(default)';
  const name = `${database}/documents/locais/centro/carrinhos/c`;
  // The list holds 19,000 times the number 1, and so it makes the document large as well as long.
  // The attempts below use both properties.
  server.platform.documents.set('locais/centro/carrinhos/c', { total: 0, produtos: Array(19_000).fill(1) });

  // Speaks the REST form of the protocol directly and without a sign-in, since the helpers of the
  // test server send one plain write at a time and not these shapes.
  const call = (method: string, body: object) =>
    fetch(`${server.url}/v1/${database}/documents:${method}`, { method: 'POST', body: JSON.stringify(body) });
  // Runs from 2 to 19001, so not one of them is in the stored list of ones. Comparing each with
  // each entry would take 19,000 times 19,000, or 361 million, steps. The protocol writes integers
  // as strings.
  const numbers = Array.from({ length: 19_000 }, (_, i) => ({ integerValue: `${i + 2}` }));
  const wide = Object.fromEntries(numbers.map((value, i) => [`f${i}`, value]));
  // The mask names total alone, so the long list stays in the document. Sent 500 times in one
  // commit, this tiny change would mean 500 copies of a large document if each were worked out
  // separately.
  const total = { update: { name, fields: { total: numbers[0] } }, updateMask: { fieldPaths: ['total'] } };
  const list = (change: object) => ({ ...total, updateTransforms: [{ fieldPath: 'produtos', ...change }] });

  // Functions, so that nothing is sent before the loop below gets to it. Apart from the one that
  // expects a 400, the answers do not matter here, only what they cost.
  const attempts: Record<string, () => Promise<unknown>> = {
    'numbers that a long list lacks': () =>
      call('commit', { writes: [list({ appendMissingElements: { values: numbers } })] }),
    'numbers to take out of it': () => call('commit', { writes: [list({ removeAllFromArray: { values: numbers } })] }),
    'many single fields': () =>
      call('commit', {
        writes: [{ update: { name, fields: wide }, updateMask: { fieldPaths: Object.keys(wide) } }],
      }),
    'a large document changed many times': () => call('commit', { writes: Array(500).fill(total) }),
    'a large document read many times': () => call('batchGet', { documents: Array(500).fill(name) }),
    'many messages at once': () => {
      // One form with 100,000 numbered entries, from req0___data__ to req99999___data__, each of
      // which stands for a message of its own on the channel.
      const messages = Array.from({ length: 100_000 }, (_, i) => [`req${i}___data__`, '0']);
      const body = new URLSearchParams([['ofs', '0'], ...messages]);
      return fetch(`${server.url}/google.firestore.v1.Firestore/Listen/channel?VER=8&RID=1`, { method: 'POST', body });
    },
    'a form full of empty fields': () =>
      fetch(`${server.url}/google.firestore.v1.Firestore/Listen/channel?VER=8&RID=1`, {
        method: 'POST',
        body: 'a&'.repeat(2_500_000),
      }),
    'lists without end': async () => {
      // About 4.8 million characters that hold 1.6 million empty lists side by side. Parsed as a
      // whole, this short text would become a far larger number of objects in memory.
      const body = `[${'[],'.repeat(1_600_000)}0]`;
      const path = `${server.url}/v1/${database}/documents:commit`;
      assert.equal((await fetch(path, { method: 'POST', body })).status, 400);
    },
    'an address with many signs': () => {
      // 80,000 characters full of @ signs, with a space near the end so that it is no address
      // after all. A pattern that starts over at each sign would need time that grows with the
      // square of the length.
      const email = `${'a@'.repeat(40_000)} b`;
      return server.call('POST', '/api/verificar-tipo-usuario', { email, localId: 'centro' });
    },
    'an address with a long name, which is looked up on the map': () => {
      const endereco = { cidade: 'Curitiba', bairro: 'Centro', latitude: -25.4296, longitude: -49.2719 };
      server.platform.documents.set('locais/longe', { endereco, taxaPorKm: { isTaxaPorKm: true } });
      // Some 700,000 characters of street name. The business charges by distance, so saving the
      // address leads to a look-up on the map, and the text must not be searched through at full
      // length.
      const enderecos = [{ ...endereco, logradouro: 'florez '.repeat(100_000) }];
      return server.set('rui', 'locais/longe/usuarios/rui', { uid: 'rui', tipo: 'Cliente', nome: 'Rui', enderecos });
    },
  };
  // One after another, since the processor time is counted for the whole process: attempts that
  // ran side by side would be charged for each other.
  for (const [what, attempt] of Object.entries(attempts)) {
    // Not by the clock: the machine may have other things to do.
    const start = process.cpuUsage();
    await attempt();
    // Given an earlier reading, cpuUsage returns the difference in microseconds. With 900,000 for
    // user and 300,000 for system that makes 1.2 seconds, which passes. Building the request is
    // counted too, as the test runs in the same process.
    const { user, system } = process.cpuUsage(start);
    const seconds = (user + system) / 1e6;
    assert.ok(seconds < 1.5, `${what}: ${seconds} s`);
  }
});

// Goes from the size of a single document to the sum of what one network has stored, and then to
// the clearing up that frees the space again. Each part fills what the next one counts on.
test('a visitor stores what fits its purpose, and one machine not more than all its people need', async () => {
  const cart = (text: string) => ({ total: 0, produtos: [{ observacoes: text }] });
  // The first argument is who writes, and null stands for a visitor without an account. A cart is
  // open to such visitors, which is why its size and its fields are held so narrowly.
  const store = (id: number | string, data: object) => server.set(null, `locais/centro/carrinhos/${id}`, { ...data });
  assert.equal(await store('a', cart('sem cebola')), 'ok');
  assert.match(await store('a', cart('x'.repeat(900_000))), /grande demais/);
  // Older apps order whole products, of which little is kept.
  const produto = { id: 'prato', detalhes: 'x'.repeat(900_000) };
  const pedido = orderOf('rui', 10, { produtos: [lineOf(1, { produto })] });
  assert.equal(await server.set('rui', 'locais/centro/pedidos/inteiro', pedido), 'ok');
  // The staff's lists read every order of a shift, and every customer.
  const falador = lineOf(1, { observacoes: 'x'.repeat(2000) });
  // A hundred lines at 10 each make 1000, so the amount is right and only the 200,000 characters
  // of remarks can be the reason for the refusal.
  const longo = orderOf('rui', 1000, { produtos: Array(100).fill(falador) });
  assert.match(await server.set('rui', 'locais/centro/pedidos/longo', longo), /grande demais/);
  const enderecos = Array(100).fill({ referencia: 'x'.repeat(2000) });
  const rui = { uid: 'rui', tipo: 'Cliente', nome: 'Rui' };
  assert.match(await server.set('rui', 'locais/centro/usuarios/rui', { ...rui, enderecos }), /grande demais/);
  // Here the number of entries counts and not their size: 201 empty ones take hardly any space.
  // The next three show that the list must be there and that a cart takes no fields beyond its
  // own.
  assert.equal(await store('a', { ...cart(''), produtos: Array(201).fill({}) }), DENIED);
  assert.equal(await store('a', { ...cart(''), produtos: null }), DENIED);
  assert.equal(await store('a', { ...cart(''), uid: 'rui' }), DENIED);
  assert.equal(await store('a', { ...cart(''), outro: 1 }), DENIED);

  // Thirty small carts, none of them too large, in a single write. It is the number of documents
  // at once that is refused.
  const paths = Array.from({ length: 30 }, (_, i) => `locais/centro/carrinhos/juntos-${i}`);
  assert.match(await server.updateAll('rui', paths, cart('')), /de cada vez/);

  const answers: string[] = [];
  // Each cart is accepted by itself, but a hundred of them come to 24 million characters. The
  // first must go through and the last must not; where exactly the line is drawn between them is
  // left open.
  for (let i = 0; i < 100; i++) answers.push(await store(i, cart('x'.repeat(240_000))));
  assert.equal(answers[0], 'ok');
  assert.match(answers.at(-1)!, /a partir desta rede/);
  // The register has a share of its own.
  const cadastrar = (uid: string, letras: number) => {
    const cheios = Array(50).fill({ referencia: 'x'.repeat(letras) });
    return server.set(uid, `locais/centro/usuarios/${uid}`, { ...rui, uid, enderecos: cheios });
  };
  // The carts have just used up their share, and still a new customer can register. Only the
  // thirty large registrations that follow exhaust this second share.
  assert.equal(await cadastrar('novo', 10), 'ok');
  for (let i = 0; i < 30; i++) answers.push(await cadastrar(`novo-${i}`, 1800));
  assert.match(answers.at(-1)!, /a partir desta rede/);
  // The shares of carts and registrations are both used up by now, and the staff can still work
  // from the same network.
  assert.equal(await server.set('ana', 'locais/centro/produtos/p', { nome: 'Pizza' }), 'ok');

  // What was left behind makes room again.
  const { clock, documents, timetable } = server.platform;
  // Moves the clock 61 days on, and it stays there for the tests below. The two carts written next
  // are therefore new, while the ones from before are old.
  clock.set(new Date(clock.now().getTime() + 61 * 24 * 60 * 60 * 1000));
  for (const id of ['novo', '1']) assert.equal(await store(id, cart('')), 'ok');
  for (let i = 0; i < 2; i++) timetable.runAll();
  const isThere = (id: string) => !!documents.get(`locais/centro/carrinhos/${id}`);
  // Cart 0 was stored and never touched again, so it is gone. Cart 1 was written anew after the
  // jump and stays: what counts is the last write and not the first.
  assert.deepEqual(['0', '50', '1', 'novo'].map(isThere), [false, false, true, true]);
});

// Covers a coupon with one use, a dish of which little is left and a coupon for the first order.
// Each is asked for twice, by writes sent together, by two at the same moment, or while the first
// is still unpaid.
test('what there is once, such as the last dish or use of a coupon, is had once', async () => {
  const { documents, memory } = server.platform;
  const unico = { id: 'unico', on: true, tipoValor: 'Reais', valorDesconto: 5, limiteUso: 1 };
  documents.set('locais/centro/cupons_desconto/unico', unico);
  // The order is for 10 and the coupon takes 5 off, so 5 is the right total. Both drafts may name
  // the coupon, since a draft does not use it up yet.
  const comCupom = { cupomId: 'unico', cupom: 5, valor_total: 5 };
  const pedidos = ['a', 'b'].map((id) => `locais/centro/pedidos/${id}`);
  for (const pedido of pedidos) assert.equal(await server.set('rui', pedido, orderOf('rui', 10, comCupom)), 'ok');
  // Both orders go out in one write. Checked one by one against the same stored state, each would
  // find the single use still free.
  const juntos = await server.updateAll('rui', pedidos, { status: 'Novo' });
  assert.equal(juntos, 'Faça um pedido de cada vez.');

  memory.set(chaveDaConfiguracao('centro'), { ativado: true });
  // An order for 20 is two dishes at 10. Of the three in stock, the first order leaves one, and
  // that is the number which the refusal of the second one names.
  addStock(server, 'centro', 'marmita', 3, { produto: 'prato' });
  const pedir = async (id: string) => {
    await server.set('rui', `locais/centro/pedidos/${id}`, orderOf('rui', 20));
    return server.update('rui', `locais/centro/pedidos/${id}`, { status: 'Novo' });
  };
  // Sent without waiting, so that the second arrives while the first may still be under way.
  // Either may win, hence the sorting; the capital letter puts the refusal before 'ok'.
  const respostas = await Promise.all([pedir('c'), pedir('d')]);
  assert.deepEqual(respostas.toSorted(), ['A quantidade máxima disponível de Prato é 1.', 'ok']);

  // It is taken while somebody pays for it, also for another day.
  for (const id of ['c', 'd']) documents.update(`locais/centro/pedidos/${id}`, { status: 'Cancelado' });
  const agendamento = openTomorrow(server, 'centro');
  // Takes an order for tomorrow as far as waiting for its Pix payment, without paying it. The
  // fields in outros come last and so replace the usual ones.
  const esperarPix = async (quem: string, id: string, outros: Data = {}) => {
    const pedido = orderOf(quem, 20, { agendado: true, agendamento, ...outros });
    await server.set(quem, `locais/centro/pedidos/${id}`, pedido);
    askForPix(server, 'centro', id);
    return server.update(quem, `locais/centro/pedidos/${id}`, { pendenteAgendamento: true });
  };
  // It gets its two dishes again because the orders c and d were cancelled just before. Unpaid as
  // it is, it already holds them against the next one.
  assert.equal(await esperarPix('gil', 'pix-1'), 'ok');
  assert.match(await esperarPix('gil', 'pix-2'), /disponível de Prato é 1/);
  // Turns the stock off again. Otherwise the lack of dishes could be the reason for a refusal
  // below, where the coupon is meant to be.
  memory.remove(chaveDaConfiguracao('centro'));
  const primeira = { on: true, tipoValor: 'Reais', valorDesconto: 5, primeiraCompra: true };
  documents.set('locais/centro/cupons_desconto/primeira', primeira);
  // The order of 20 less the 5 of the coupon gives 15. The first order with it is never paid in
  // this test, and yet it counts as his first one when the second arrives.
  const novato = { cliente: { uid: 'leo', celular: '(41) 98888-0001' }, cupomId: 'primeira', valor_total: 15 };
  assert.equal(await esperarPix('leo', 'pix-3', novato), 'ok');
  assert.match(await esperarPix('leo', 'pix-4', novato), /somente no primeiro pedido/);
  documents.update('locais/centro', { agendarCaixaFechado: undefined });
});

// A draft reserves nothing, so two customers' drafts can both be sent to pay for the same last
// thing. It is decided when the money arrives: the first keeps its payment, and the second is
// refunded.
test('of drafts that are paid at the same time, one has what there is once, and the money of the other goes back', async () => {
  const { adquirente, clock, documents } = server.platform;
  documents.set('locais/centro/adquirentes/mp', { id: 'mp', nome: 'MercadoPago', ...CREDENCIAIS.MercadoPago });
  documents.update('locais/centro', { adquirentesAtivas: { pix: 'mp' } });
  // Counts from the server's clock, which an earlier test has moved on by 61 days. A slot reckoned
  // from the real time would already be over.
  const em = (horas: number) => new Date(clock.now().getTime() + horas * 60 * 60 * 1000);
  // Stores a slot of one hour and returns the fields with which an order books it. With inicio 1
  // it runs from one to two hours from now; retiradas is how many pickups it takes, and deliveries
  // get no place.
  const vaga = (id: string, inicio: number, retiradas: number) => {
    const horario = { id, inicio: em(inicio), termino: em(inicio + 1) };
    const maximo = { entregas: 0, retiradas };
    documents.set(`locais/centro/horarios_caixa/turno/horarios/${id}`, { ...horario, agendamento: true, maximo });
    return { agendado: true, agendamento: horario };
  };
  // Puts the count of uses back to zero, so that the coupon from the test above has its one use to
  // give in this one.
  documents.update('locais/centro/cupons_desconto/unico', { qntUtilizado: 0 });
  const unicos = { cupom: { cupomId: 'unico', cupom: 5, valor_total: 5 }, vaga: vaga('uma', 1, 1) };
  for (const [oQue, unico] of Object.entries(unicos)) {
    const ids = [`${oQue}-1`, `${oQue}-2`];
    for (const pedidoId of ids) {
      // Both drafts are accepted and both get a charge with status 200. Were the second stopped
      // here already, the test would never reach the case that it is about.
      await server.set('eva', `locais/centro/pedidos/${pedidoId}`, orderOf('eva', 10, unico));
      const corpo = { localId: 'centro', pedidoId, metodoPagamento: 'pix' };
      assert.equal((await server.call('POST', '/api/pagamento-online/pagar', corpo, 'eva')).status, 200, oQue);
    }
    const cobrancas = adquirente.cobrancas().slice(0, 2);
    for (const { id } of cobrancas) {
      // The payment happens at the acquirer, and the server learns of it only through the webhook.
      // Both steps are needed, in this order, for the order to be dealt with.
      adquirente.pagarPix(id);
      await server.call('POST', '/api/pagamento-online/webhook/pix/centro', { id });
    }
    // Read only after both notices are in, because the refund is a result of the second one. The
    // first charge stays paid and the second is returned.
    const situacoes = cobrancas.map(({ id }) => adquirente.buscarCobranca(id)!.situacao);
    assert.deepEqual(situacoes, ['paga', 'estornada'], oQue);
  }
  // Nor does he who has paid for one slot get a place in another that is full.
  const pago = documents
    .find('locais/centro/pedidos', { where: { pago: true, agendado: true } })
    .map(({ id }) => `locais/centro/pedidos/${id}`);
  // This slot takes zero pickups and so is full from the start. The order has been paid for
  // another slot, and having paid does not open this one.
  assert.match(await server.update('eva', pago[0]!, { ...vaga('cheia', 2, 0), status: 'Novo' }), /não tem mais vagas/);
  // Leaves the business without online payment again, as it was before this test.
  documents.update('locais/centro', { adquirentesAtivas: undefined });
});

test('orders that nobody has paid or taken on are few for each account and each machine', async (t) => {
  const { waitingOrders } = LIMITS;
  // LIMITS is one object for the whole process. Without putting it back, the small numbers below
  // would also hold for the tests that follow.
  t.after(() => Object.assign(LIMITS, { waitingOrders }));
  server.platform.clock.set(new Date(server.platform.clock.now().getTime() + 2 * 60 * 60 * 1000));
  // Small enough to reach in a few steps: two orders for an account and three for a machine. The
  // calls below all come from one machine, so rui and eva share the three.
  LIMITS.waitingOrders = { ofOneAccount: 2, ofOneMachine: 3, ofAll: 10, ofOneMachineBesides: 1 };
  const pedir = async (quem: string, id: string, outros: Data = {}) => {
    await server.set(quem, `locais/centro/pedidos/${id}`, orderOf(quem, 10, outros));
    return server.update(quem, `locais/centro/pedidos/${id}`, { status: 'Novo', forma_pagamento: 'Dinheiro' });
  };
  const gratis = { on: true, tipo: 'Cupom', tipoValor: 'Porcentagem', valorDesconto: 100 };
  server.platform.documents.set('locais/centro/cupons_desconto/gratis', gratis);
  assert.equal(await pedir('rui', 'e1'), 'ok');
  // Costs nothing, thanks to the full discount, and counts like the others. It is the second for
  // rui, and so e3 is refused even after this one is cancelled.
  assert.equal(await pedir('rui', 'e2', { cupomId: 'gratis', valor_total: 0 }), 'ok');
  // What he has called off counts on, or he would ring all evening.
  assert.equal(await server.update('rui', 'locais/centro/pedidos/e2', { status: 'Cancelado' }), 'ok');
  assert.match(await pedir('rui', 'e3'), /muitos pedidos em pouco tempo/);
  assert.equal(await pedir('eva', 'e4'), 'ok');
  // She has only one order of her own, but with e1 and the cancelled e2 it makes three for the
  // machine. This message speaks of waiting orders and the one above of too many in a short time,
  // so it is another limit that stops her.
  assert.match(await pedir('eva', 'e5'), /muitos pedidos esperando/);
  // Once the staff has taken e1 on, it no longer waits. The machine is back at two, and e6 fits in
  // as the third.
  assert.equal(await server.update('ana', 'locais/centro/pedidos/e1', { status: 'Confirmado' }), 'ok');
  assert.equal(await pedir('eva', 'e6'), 'ok');
});

test('whoever moves an order on, it is worth what the menu says, and paid as far as money has come in', async () => {
  const { documents } = server.platform;
  // The line and the total agree with each other at 0.01, so adding up the order finds nothing
  // amiss. Only a look at the menu, where the dish costs 10, does.
  const barato = { produtos: [lineOf(1, { valor: 0.01 })], valor_total: 0.01 };
  await server.set('rui', 'locais/centro/pedidos/barato', orderOf('rui', 10, barato));
  await server.set('lia', 'locais/centro/pedidos/dela', orderOf('lia', 10, barato));
  await server.set('rui', 'locais/centro/pedidos/certo', orderOf('rui', 10));
  const outroDia = { inicio: new Date('2031-01-01T03:00Z'), termino: new Date('2031-01-01T04:00Z') };
  // The steps run in this order, and those on certo build on each other: a draft is ordered, lia
  // changes it, and from then on rui cannot. An 'ok' means that the write was taken, not that each
  // field in it was kept; the checks after the loop show which were dropped.
  const passos: [quem: string, pedido: string, mudancas: Data, resposta: string | RegExp][] = [
    ['rui', 'barato', { status: 'Novo' }, /O preço de Prato mudou/],
    ['lia', 'barato', { status: 'Confirmado' }, DENIED],
    ['lia', 'dela', { status: 'Novo' }, /O preço de Prato mudou/],
    ['lia', 'dela', { status: 'Em andamento' }, DENIED],
    ['rui', 'certo', { status: 'Aguardando pagamento', pendenteNovo: true }, /não foi confirmado/],
    ['rui', 'certo', { status: 'Novo', forma_pagamento: 'Pagamento online no celular' }, /não foi confirmado/],
    ['rui', 'certo', { status: 'Agendado', agendado: true, agendamento: outroDia }, /não está mais disponível/],
    ['rui', 'certo', { status: 'Novo', forma_pagamento: 'Dinheiro' }, 'ok'],
    ['rui', 'certo', { status: 'Em cadastro', ...barato }, /O preço de Prato mudou/],
    // He may have eaten by now what she has added.
    ['lia', 'certo', { produtos: [lineOf(2)], valor_total: 20 }, 'ok'],
    ['rui', 'certo', { produtos: [lineOf(1)], valor_total: 10 }, /A equipe já mexeu/],
    ['rui', 'certo', { status: 'Cancelado' }, /A equipe já mexeu/],
    ['rui', 'certo', { status: 'Agendado', agendado: true, agendamento: outroDia }, /A equipe já mexeu/],
    ['lia', 'certo', { produtos: [lineOf(1)], valor_total: 10 }, 'ok'],
    ['lia', 'certo', { id: 'dela', data_hora: new Date(0), cliente_solicitou: false, cli_cancelou: true }, 'ok'],
    ['lia', 'certo', { desc: 9, pontos: 900, cupom: 9, cupomId: 'unico' }, 'ok'],
    // His app would show him where to pay.
    ['lia', 'certo', { pixOnline: { chave: 'lia@example.com' }, notaFiscal: { emitida: true } }, 'ok'],
    ['lia', 'certo', { cliente: { uid: 'lia' }, atendente: { uid: 'caio', nome: '' } }, 'ok'],
    ['lia', 'certo', { forma_pagamento: 'Pagamento automático via PIX', pago: true }, 'ok'],
    ['lia', 'certo', { forma_pagamento: 'Dinheiro', troco: '50,00', troco_do_cliente: 450 }, 'ok'],
    ['lia', 'certo', { valor_total: 4 }, 'ok'],
  ];
  for (const [quem, pedido, mudancas, esperada] of passos) {
    const resposta = await server.update(quem, `locais/centro/pedidos/${pedido}`, mudancas);
    // A plain string has to be the whole answer, while a pattern only has to occur in it.
    const certa = typeof esperada === 'string' ? resposta === esperada : esperada.test(resposta);
    assert.ok(certa, `${quem} ${pedido} ${JSON.stringify(mudancas)}: ${resposta}`);
  }
  // Each step is allowed to her, and between them nobody would look at the price.
  const passo = await server.update('lia', 'locais/centro/pedidos/dela', { status: 'Novo' }, { status: 'Confirmado' });
  assert.equal(passo, 'Faça uma alteração de cada vez.');
  // The order keeps the start of the shift as its time, and not the year 1970 that lia has sent.
  const { inicio: data_hora } = documents.get('locais/centro/horarios_caixa/turno')!;
  // The fields that her accepted writes tried to change, with the values that they should still
  // have. pago stays false, although she wrote true: no money has come in.
  const fica = { id: 'certo', status: 'Novo', pago: false, cliente_solicitou: true, desc: null, data_hora };
  // What she has taken off stands there as her discount.
  const conta = {
    valor_total: 4,
    descontoEquipe: 6,
    troco_do_cliente: 46,
    cliente: { uid: 'rui' },
    atendente: { uid: 'lia', nome: '' },
  };
  const doCliente = { pontos: null, cupom: null, cupomId: null };
  const certo = documents.get('locais/centro/pedidos/certo')!;
  // Worked through, the order is worth 10 and she sets 4, so 6 stands as the discount of the
  // staff. He pays with 50,00, which makes the change 46 and not the 450 that she sent. The order
  // also names her as the one who served, not caio.
  assert.partialDeepStrictEqual(certo, { ...fica, ...conta, ...doCliente });
  // These were never in the order, so they must be absent rather than null.
  for (const campo of ['cli_cancelou', 'pixOnline', 'notaFiscal']) assert.equal(certo[campo], undefined, campo);
});

// First stores orders, staff and products directly, then goes through a table of writes with the
// answer expected to each. Most rows start from something valid and spoil one thing, so that the
// answer can only be about that.
test('the books stay right, whatever amounts and changes somebody sends', async () => {
  const { documents } = server.platform;
  const hoje = new Date();
  const online = 'Pagamento online no celular';
  // A valid entry of 10; what is passed in outros replaces single fields of it.
  const despesa = (outros: object) => ({ valor: 10, status: 'PAGO', dataVencimento: hoje, ...outros });
  // A finished order paid in cash, from which the ones below are made. They differ in status, in
  // how they are paid and in who entered them, since these decide what may still be changed.
  const pedido = { ...orderOf('rui', 30), status: 'Finalizado', pago: true, forma_pagamento: 'Dinheiro' };
  documents.set('locais/centro/pedidos/fechado', pedido);
  // Sold on credit: finished, but not yet paid. The table lets lia settle it once and then refuses
  // to have the means of payment changed.
  const fiado = { ...pedido, pago: false, forma_pagamento: 'A prazo' };
  documents.set('locais/centro/pedidos/fiado', fiado);
  documents.set('locais/centro/pedidos/aberto', { ...pedido, status: 'Confirmado', pago: false });
  documents.set('locais/centro/pedidos/anotado', { ...fiado, cliente: { id: 'k1' } });
  documents.set('locais/centro/pedidos/pendurado', { ...fiado, status: 'Confirmado', cliente_solicitou: false });
  documents.set('locais/centro/pedidos/digitado', { ...pedido, cliente_solicitou: false, status: 'Novo' });
  documents.set('locais/centro/pedidos/cancelado', { ...pedido, status: 'Cancelado' });
  const esperando = { status: 'Aguardando pagamento', pago: false, forma_pagamento: 'Pagamento automático via PIX' };
  documents.set('locais/centro/pedidos/esperando', { ...pedido, ...esperando });
  documents.set('locais/centro/taxas_entrega/batel', { id: 'batel', bairro: 'Batel', valor: '8,00' });

  const prato = documents.get('locais/centro/produtos/prato')!;
  // He may care for the options of products and nothing else. So he can switch options on for a
  // dish, but not touch its price, nor bring one in below zero through an option.
  const soOpcoes = { menu: ['Opções no Produto'], pedidos: [] };
  documents.set('locais/centro/usuarios/eli', { uid: 'eli', empresa: true, tipo: 'Produção', permissoes: soOpcoes });

  documents.set('locais/centro/opcoes_produto/borda', { itens: [{ id: 'sem', preco: '-1,00' }] });

  const doAtendimento = { menu: ['Dados da Empresa', 'Produtos'], pedidos: [] };
  const gil = { uid: 'gil', empresa: true, tipo: 'Atendimento', permissoes: doAtendimento };
  documents.set('locais/centro/usuarios/gil', gil);
  // Has the same rights as gil and differs only in tipo. Where she may do something that he may
  // not, it is for this reason.
  documents.set('locais/centro/usuarios/bia', { ...gil, uid: 'bia', tipo: 'Gerência' });
  // Written twice by gil as a product and twice as an ingredient: the first write creates it, and
  // the second saves it unchanged. Both must pass, although changing the price of what is already
  // there is refused to him.
  const suco = { id: 'suco', nome: 'Suco', preco: '8,00', on: true };

  const sexta = { id: 'sexta', numeroDaSemana: 6, aberto: true, horariosDia: null };
  documents.set('locais/centro/dias_funcionamento/sexta', sexta);
  // Rows for the business itself repeat the whole document with one field altered, so that nothing
  // else in it can cause the refusal.
  const loja = documents.get<Data>('locais/centro')!;
  // The order of the rows matters. The cash register c is opened before entries are made in it,
  // and fiado is paid in cash before somebody tries to turn that into Pix. The casts to never are
  // for rows built by map, which the compiler sees as plain arrays and not as tuples.
  const escritas: [quem: string, caminho: string, dados: Record<string, unknown>, resposta: string | RegExp][] = [
    ['ana', 'clientes_prazo/rui', { ...documents.get('locais/centro/clientes_prazo/rui'), diaFaturamento: {} }, DENIED],
    ['ana', 'despesas/d', despesa({}), 'ok'],
    ...[1e308, -5, '12', null].map((valor) => ['ana', 'despesas/d', despesa({ valor }), DENIED] as never),
    ['ana', 'receitas/r', despesa({ valor: 1e308 }), DENIED],
    ['ana', 'receitas/r', despesa({ dataVencimento: 'ontem' }), DENIED],
    ['ana', 'receitas/r', despesa({ dataVencimento: null, dataPagamento: hoje }), DENIED],
    ['gil', 'despesas/do-caixa', despesa({}), 'ok'],
    // Somebody would pay it, and nobody knows who has entered it.
    ['gil', 'despesas/inventada', despesa({ status: 'PENDENTE' }), DENIED],
    ['ana', 'caixas_financeiro/c', { status: 'aberto', saldoInicial: 1e308 }, /saldo inicial/],
    ['ana', 'caixas_financeiro/c', { status: 'aberto', saldoInicial: 100, usuario: { uid: 'lia' } }, DENIED],
    ['ana', 'caixas_financeiro/c', { status: 'aberto', saldoInicial: 100 }, 'ok'],
    ['ana', 'caixas_financeiro/c/lancamentos/l', { tipo: 'toString', valor: 5 }, /Selecione/],
    // Whoever looks through the entries of that evening would wait for it.
    [
      'ana',
      'caixas_financeiro/c/lancamentos/l',
      { tipo: 'sangria', valor: 5, nota: 'x'.repeat(30_000) },
      /grande demais/,
    ],
    ['ana', 'caixas_financeiro/c/lancamentos/l', { tipo: 'sangria', valor: 5, observacao: {} }, DENIED],
    ['ana', 'despesas/d', despesa({ descricao: {} }), DENIED],
    ['lia', 'pedidos/fechado', { ...pedido, valor_total: 1 }, DENIED],
    ['lia', 'pedidos/fechado', { ...pedido, pago: false }, DENIED],
    ['lia', 'pedidos/fechado', { ...pedido, forma_pagamento: 'A prazo' }, DENIED],
    ['lia', 'pedidos/fechado', { ...pedido, numero_mesa: 7 }, DENIED],
    // He would be paid for bringing it.
    ['ana', 'pedidos/fechado', { ...pedido, entregador: { id: 'e1' } }, DENIED],
    ['lia', 'pedidos/fechado', { ...pedido, cliente: { uid: 'eva' } }, DENIED],
    ['lia', 'pedidos/fechado', { ...pedido, cliente: { uid: 'rui', cpfCnpj: '1' } }, 'ok'],
    ['lia', 'pedidos/anotado', { ...fiado, cliente: { id: 'k2' } }, DENIED],
    ['caio', 'pedidos/fiado', { ...documents.get('locais/centro/pedidos/fiado'), pago: true }, DENIED],
    ['lia', 'pedidos/fiado', { ...fiado, pago: true, fpDaDivida: {} }, DENIED],
    ['lia', 'pedidos/fiado', { ...fiado, pago: true, fpDaDivida: 'Dinheiro' }, 'ok'],
    ['lia', 'pedidos/fiado', { ...fiado, pago: true, fpDaDivida: 'Pix' }, DENIED],
    ['lia', 'pedidos/novo', { ...orderOf('rui', 10), acrescimo: null, valor_total: 2e5, status: 'Confirmado' }, DENIED],
    ['lia', 'pedidos/novo', { ...orderOf('rui', 10), status: 'Confirmado', novidade: 1 }, DENIED],
    ['lia', 'pedidos/novo', { ...orderOf('rui', 10), formasPagamento: [{ valor: -9 }] }, /soma dos valores/],
    [
      'lia',
      'pedidos/novo',
      { ...orderOf('rui', 10), cliente: { id: 'rui/cartoes/c', nome: 'Rui' } },
      /Escolha o cliente/,
    ],
    // The register would count such money nowhere, and no report the day on which it came in.
    ...[
      { forma_pagamento: 'toString' },
      { forma_pagamento: ['A prazo'] },
      { tipoCartao: 5 },
      { cliente: { nome: {} } },
      // And the dashboard would show an empty card.
      { entregador: { id: 'e1' } },
      { agendamento: { inicio: 'amanhã' } },
      // Nobody could add anything to the bill.
      { valorAcrescimo: '-50' },
      { produtos: [lineOf(1, { statusProduto: {} })] },
    ].map((estranho) => ['lia', 'pedidos/novo', { ...orderOf('rui', 10), ...estranho }, /incompleto/] as never),
    ['lia', 'usuarios/amigo', { tipo: 'Cliente' }, 'ok'],
    ['lia', 'usuarios/amigo', { tipo: 'Cliente', fidelidadeBloqueada: true }, DENIED],
    // Whoever has friends, known or new, would feed them.
    ...[{ score: 500 }, { pontos: [{ ganho: 500 }] }, { scoreProdutos: 500 }, { permiteVendaPrazo: true }].flatMap(
      (presente) =>
        ['amigo', 'nova'].map((uid) => ['lia', `usuarios/${uid}`, { tipo: 'Cliente', ...presente }, DENIED] as never),
    ),
    ['ana', 'pedidos/antigo', { ...orderOf('rui', 10), status: 'Novo', cliente: { celular: 41999998888 } }, 'ok'],
    ['caio', 'pedidos/aberto', { ...documents.get('locais/centro/pedidos/aberto'), versao: 'x' }, DENIED],
    ['caio', 'pedidos/aberto', { ...documents.get('locais/centro/pedidos/aberto'), versao: 1 }, 'ok'],
    ['lia', 'pedidos/aberto', { ...pedido, formasPagamento: [{ fp: 'Dinheiro', valor: 1 }] }, /soma dos valores/],
    ['lia', 'pedidos/aberto', { ...pedido, formasPagamento: [{ fp: online, valor: 30 }] }, /soma dos valores/],
    // Somebody whom nobody finds would owe it.
    [
      'lia',
      'pedidos/pendurado',
      { ...fiado, status: 'Confirmado', cliente: { uid: 'eva', nome: 'Eva' } },
      /não pode comprar/,
    ],
    ['lia', 'pedidos/aberto', { ...pedido, forma_pagamento: online }, DENIED],
    ['lia', 'pedidos/esperando', { ...pedido, status: 'Confirmado', pago: false }, DENIED],
    ['ana', 'pedidos/aberto', { ...pedido, status: 'Rejeitado', pago: false }, DENIED],
    ['ana', 'pedidos/digitado', { ...pedido, cliente_solicitou: false, status: 'Rejeitado' }, DENIED],
    ['ana', 'pedidos/nunca', { ...pedido, status: 'Cancelado' }, DENIED],
    // The kitchen would make them, and nobody would miss the money.
    ...['dela', 'esperando', 'cancelado'].map((id) => {
      // dela is the draft that the test above has left behind, never ordered because of its price.
      // With one that waits for payment and one that is cancelled, these are orders that the
      // kitchen has no reason to cook.
      return ['lia', 'impressoes/t', { pedido: id }, /não pode ser impresso/] as never;
    }),
    ['lia', 'impressoes/t', { pedido: 'fechado' }, 'ok'],
    ['ana', 'horarios_caixa/x', { status: 'Fechado', inicio: new Date('9998-01-01') }, DENIED],
    ['ana', 'horarios_caixa/x', { status: 'Fechado', termino: 5 }, DENIED],
    ['ana', 'horarios_caixa/turno/horarios/v', { inicio: 5 }, DENIED],
    // The shop would stay closed.
    [
      'bia',
      'dias_funcionamento/sexta',
      { ...sexta, horariosDia: [{ aberto: true, inicio: '', termino: '' }] },
      /horários/,
    ],
    ['bia', 'dias_funcionamento/sexta', { ...sexta, aberto: false }, 'ok'],
    ['lia', 'taxas_entrega/batel', { bairro: 'Batel', valor: '0,01' }, DENIED],
    ['lia', 'taxas_entrega/outra', { bairro: 'batel. ', valor: '0,01' }, /já tem uma taxa/],
    ['lia', 'taxas_entrega/outra', { bairro: 'Ba\u200btel', valor: '0,00' }, /já tem uma taxa/],
    ['lia', 'taxas_entrega/nova', { bairro: 'Cabral', valor: [9] }, DENIED],
    ['lia', 'taxas_entrega/nova', { bairro: 'Cabral', valor: '9,00' }, 'ok'],
    // He would sell ten of them as one, keep the rest of the money, and put the price back.
    ['gil', 'produtos/prato', { ...prato, preco: '1,00' }, DENIED],
    ...['produtos', 'produtos', 'ingredientes', 'ingredientes'].map(
      (nos) => ['gil', `${nos}/suco`, suco, 'ok'] as never,
    ),
    ['gil', 'produtos/sem-sal', { ...suco, precoConsumo: '-79,00' }, /preço/],
    // The first customer who opens it would bring the server down.
    ['gil', 'produtos/pizza', { ...suco, qntSabores: 1e7 }, /no máximo 10 sabores/],
    ['gil', 'produtos/escondido', { ...suco, nome: null }, DENIED],
    ['gil', 'produtos/bala', { ...suco, preco: '0,01', fidelidade: { acumular: true } }, DENIED],
    // She has copied another one.
    ['bia', 'produtos/suco-grande', { ...suco, fidelidade: { acumular: true } }, 'ok'],
    ['gil', 'ingredientes/suco', { ...suco, preco: '0,00' }, DENIED],
    ['gil', 'opcoes_produto/borda', { itens: [{ id: 'sem', preco: '0,00' }] }, DENIED],
    ['eli', 'produtos/prato', { ...prato, preco: '1,00' }, DENIED],
    ['eli', 'produtos/prato', { ...prato, aceitaOpcoes: true }, 'ok'],
    ['eli', 'produtos/prato', { ...prato, opcoes: [{ id: 'g', itens: [{ id: 'i', preco: '-9,99' }] }] }, /preço/],
    ['eli', 'opcoes_produto/borda', { itens: [{ id: 'sem', preco: '-9,00' }] }, /preço/],
    ['ana', '', { ...loja, timezone: 'America/Marte' }, /fuso/],
    ['caio', '', { ...loja, impressora: { on: 'x'.repeat(5000) } }, /impressora/],
    ['gil', '', { ...loja, whatsapp: '41999990000' }, DENIED],
    ['gil', '', { ...loja, chavesPix: [{ chave: 'gil@example.com' }] }, DENIED],
  ];
  for (const [quem, caminho, dados, esperada] of escritas) {
    // An empty path means the business itself. It would leave a slash at the end of
    // locais/centro/, which is cut off here.
    const resposta = await server.set(quem, `locais/centro/${caminho}`.replace(/\/$/, ''), dados);
    const certa = typeof esperada === 'string' ? resposta === esperada : esperada.test(resposta);
    // Shortened because some rows carry texts of many thousand characters, which would bury the
    // message.
    assert.ok(certa, `${quem} ${caminho} ${JSON.stringify(dados).slice(0, 200)}: ${resposta}`);
  }
  // The sales of last night would be in no report.
  const ontem = { ...pedido, data_hora: new Date(Number(hoje) - 1000), aReceber: 30 };
  documents.set('locais/centro/pedidos/de-ontem', ontem);
  // The answer is 'ok', yet neither field changes: the write is taken and the two values are left
  // out of it. So the stored order has to be read again to see the result.
  assert.equal(await server.update('lia', 'locais/centro/pedidos/de-ontem', { data_hora: hoje, aReceber: null }), 'ok');
  const { data_hora, aReceber } = documents.get('locais/centro/pedidos/de-ontem')!;
  assert.deepEqual([data_hora, aReceber], [ontem.data_hora, 30]);
  // He would enter it anew, for less.
  assert.equal(await server.remove('gil', 'locais/centro/produtos/prato'), DENIED);
});

// Takes values that pass the checks but lie at the edge, and makes sure that the work behind the
// reports stays small and that they still come.
test('the reports stay there, however far away a date or an amount lies', async () => {
  const { memory } = server.platform;
  const longe = { ...orderOf('rui', 10), status: 'Finalizado', pago: true, data_hora: new Date('9998-01-01') };
  assert.equal(await server.set('lia', 'locais/centro/pedidos/longe', longe), 'ok');
  // A new time zone shifts where each day begins, so the sales have to be added up again by day.
  // This is what the far date above could make endless.
  assert.equal(await server.update('ana', 'locais/centro', { timezone: 'America/Manaus' }), 'ok');
  // The tilde sorts after letters and digits, so the range takes in the keys with this prefix. One
  // key for each day up to the year 9998 would make close to three million of them; fewer than ten
  // may wait.
  assert.ok(memory.keys('vendas-a-somar/centro/', 'vendas-a-somar/centro/~').length < 10);

  addStock(server, 'centro', 'arroz', 1);
  const compra = { localId: 'centro', data: '2026-01-10 10:00', operacao: 'Entrada', tipo: 'Compra' };
  const comprar = async (alteracoes: unknown[]) =>
    (await server.call('POST', '/estoque/historico-insumos/lote', { ...compra, alteracoes }, 'ana')).status;
  assert.equal(await comprar([null]), 400);
  assert.equal(await comprar([{ insumoId: 'arroz', quantidade: 1e9, precoCusto: 1 }]), 400);
  // A million units at 100,000 each come to 100 billion, the largest purchase tried here that is
  // accepted. It is dated 10 January, inside the period asked for next, so the report has to cope
  // with it.
  assert.equal(await comprar([{ insumoId: 'arroz', quantidade: 1e6, precoCusto: 1e5 }]), 200);
  const periodo = { localId: 'centro', dataInicial: '2026-01-01T12:00:00Z', dataFinal: '2026-01-31T12:00:00Z' };
  assert.equal((await server.call('POST', '/estoque/relatorios/giro-estoque', periodo, 'ana')).status, 200);
});

// The staff's lists read what customers have written about themselves, and one value of the wrong
// kind could keep a whole list from showing. So such values must be stopped when they are written.
test('what a customer says of himself does not stop the screens of the staff', async () => {
  const eu = { uid: 'rui', tipo: 'Cliente', nome: 'Rui' };
  // Each row has one odd value in an otherwise normal document: a wrong type, an unknown field, a
  // name far too long, a chat under somebody else's id, or an order id with an encoded slash.
  const dados: [caminho: string, dados: Record<string, unknown>][] = [
    ['usuarios/rui', { ...eu, dataCadastro: 'ontem' }],
    ['usuarios/rui', { ...eu, enderecos: [null] }],
    ['usuarios/rui', { ...eu, enderecos: [{ logradouro: { toString: 5 } }] }],
    ['usuarios/rui', { ...eu, enderecos: [{ latitude: {} }] }],
    ['usuarios/rui', { ...eu, novidade: 1 }],
    // The business could not hire him.
    ['usuarios/rui', { ...eu, empresa: 'sim' }],
    ['usuarios/rui', { ...eu, nome: 'W'.repeat(2000) }],
    ['chats/rui', { clienteId: 'rui', nomeCliente: {} }],
    ['chats/eva', { clienteId: 'rui' }],
    ['pedidos/a%2Fb', orderOf('rui', 10)],
    ['pedidos/estranho', orderOf('rui', 10, { troco: 'Infinity' })],
    ['pedidos/estranho', orderOf('rui', 10, { observacoes: {} })],
    ['pedidos/estranho', orderOf('rui', 10, { produtos: [lineOf(1, { ps: 'x' })] })],
  ];
  for (const [caminho, estranhos] of dados) {
    // Any refusal will do here, with or without a message. Only being stored would be wrong.
    assert.notEqual(await server.set('rui', `locais/centro/${caminho}`, estranhos), 'ok', JSON.stringify(estranhos));
  }
  // The counterpart to the rows above: an address with nothing but a district is sparse but sound,
  // and must go through.
  assert.equal(
    await server.set('rui', 'locais/centro/usuarios/rui', { ...eu, enderecos: [{ bairro: 'Batel' }] }),
    'ok',
  );
  // Nobody could let the member go, and the customer would be given the address of whoever has the phone that he types.
  for (const quem of ['caio', 'rui']) {
    const caminho = `locais/centro/usuarios/${quem}`;
    // The write is accepted, but uid stays as it was and id is not taken over from the customer.
    // It is tried on a member of the staff and on a customer, each changing his own entry.
    assert.equal(await server.update(quem, caminho, { uid: null, id: quem }), 'ok');
    assert.partialDeepStrictEqual(server.platform.documents.get(caminho), { uid: quem, id: null });
  }
});

test('whatever somebody leaves behind, the business finds it in its lists and can take it away', async () => {
  const deixados = {
    'cupons_desconto/cem': { on: true, tipo: 'Cupom', codigo: 'CEM', tipoValor: 'Porcentagem', valorDesconto: 100 },
    'mensagens_empresa/golpe': { titulo: 'Oferta', conteudo: 'Pague no meu Pix!', quandoEnviar: 'aoAbrirCaixa' },
  };
  for (const [caminho, dados] of Object.entries(deixados)) {
    // The id sent along does not match the path. What is stored must carry the last part of the
    // path instead, or a list that goes by the id would open or delete something else.
    assert.equal(await server.set('ana', `locais/centro/${caminho}`, { ...dados, id: 'outro' }), 'ok');
    const { id, cadastro, dataCadastro } = server.platform.documents.get(`locais/centro/${caminho}`)!;
    // Coupons keep their date in cadastro and messages in dataCadastro, so whichever is there is
    // checked. Neither was sent, so the server has added it.
    assert.deepEqual([id, (cadastro ?? dataCadastro) instanceof Date], [caminho.split('/')[1], true]);
  }
  // Nor does he who may only announce a promotion take away what everybody has been sent.
  const golpe = 'locais/centro/mensagens_empresa/golpe';
  assert.equal(await server.update('gil', golpe, { conteudo: 'Oi!' }), DENIED);
  assert.equal(await server.remove('gil', golpe), DENIED);
  // A list cannot show what it cannot read.
  const ilegiveis: [caminho: string, dados: Data][] = [
    ['cupons_desconto/cem', { validade: ['2099-12-31'] }],
    ['cupons_desconto/cem', { valorDesconto: [100] }],
    ['mensagens_empresa/golpe', { dataCadastro: 'ontem' }],
  ];
  for (const [caminho, dados] of ilegiveis) {
    // Even ana, who created both, cannot store these. The field names are right and only the kinds
    // of value are wrong.
    assert.equal(await server.update('ana', `locais/centro/${caminho}`, dados), DENIED, JSON.stringify(dados));
  }
});

test('nobody has the tickets of a real printer come out of one that is only simulated', async () => {
  const cozinha = 'locais/centro/impressoras/cozinha';
  server.platform.documents.set(cozinha, { id: 'cozinha', nome: 'Cozinha' });
  // The new name is taken and simulada is dropped without a word. A refusal of the whole write
  // would look different here.
  assert.equal(await server.update('caio', cozinha, { nome: 'Forno', simulada: true }), 'ok');
  // Compares the whole document, so a simulada that had been stored, even as false, would fail.
  assert.deepEqual(server.platform.documents.get(cozinha), { id: 'cozinha', nome: 'Forno' });
});

test('a customer neither floods the staff with messages nor the server with bookings of points', async () => {
  const mensagem = { conteudo: 'Oi', isCliente: true };
  const escrever = (i: number) => server.set('rui', `locais/centro/chats/rui/mensagens/${i}`, mensagem);
  assert.equal(await server.set('rui', 'locais/centro/chats/rui', { id: 'rui', clienteId: 'rui' }), 'ok');
  // Messages 0 to 99 are a hundred in all and go through, each under an id of its own. The next
  // one, number 100, is the first to be refused.
  for (let i = 0; i < 100; i++) assert.equal(await escrever(i), 'ok');
  assert.match(await escrever(100), /Muitas mensagens/);
  const pontos = Array.from({ length: 1000 }, (_, i) => ({ pedido: `p${i}`, utilizou: 0 }));
  // The answer is not looked at, because it makes no difference whether the write is refused or
  // the points are left out. What counts is that none of the thousand are stored.
  await server.update('rui', 'locais/centro/usuarios/rui', { pontos });
  assert.equal(
    server.platform.documents.get<{ pontos?: unknown[] }>('locais/centro/usuarios/rui')?.pontos?.length ?? 0,
    0,
  );
});

// Here lia looks after the team with the rights of a waiter. Status 403 means that the rights go
// beyond hers, 400 that the data is malformed, and 409 that the name is taken.
test('whoever cares for the staff without managing the shop gives nobody more than he has himself', async () => {
  const permissoes = { menu: ['Pedidos'], pedidos: ['Cadastrar'] };
  const zeca = { nome: 'Zeca', email: 'zeca@cantina.com', tipo: 'Garçom', permissoes };
  // Sends in the name of lia unless somebody else is given. POST creates a member and PUT changes
  // one.
  const salvar = async (method: string, usuario: object, quem = 'lia') => {
    const corpo = { local: 'centro', senha: 'segredo1', usuario };
    return (await server.call(method, '/api/usuarios', corpo, quem)).status;
  };
  // Despesas is the one entry that lia does not have herself. That alone makes the difference
  // between these rights and the ones that she may give.
  const mais = { menu: ['Pedidos', 'Despesas'], pedidos: [] };
  assert.equal(await salvar('POST', { ...zeca, permissoes: mais }), 403);
  assert.equal(await salvar('POST', { ...zeca, tipo: 'Atendimento' }), 403);
  assert.equal(await salvar('POST', { ...zeca, permissoes: { menu: 'Pedidos' } }), 400);
  assert.equal(await salvar('POST', { ...zeca, nome: 'W'.repeat(2000) }), 400);
  assert.equal(await server.remove('lia', 'locais/centro/usuarios/rui'), DENIED, 'His points would go with him.');
  assert.equal(await salvar('POST', zeca), 200);
  const { uid } = server.platform.accounts.find('email', 'zeca@cantina.com')!;
  // An older app has left the rights of somebody whom it had dismissed.
  const edu = { uid: 'edu', nome: 'Edu', email: 'edu@cantina.com', tipo: 'Garçom', permissoes: mais };
  // The account exists and the entry still lists Despesas, but without marking him as staff.
  // Taking him on again just as he stands would give him more than lia has, so it is refused like
  // any other member with such rights.
  server.platform.accounts.create({ uid: edu.uid, email: edu.email, emailVerified: true });
  server.platform.documents.set('locais/centro/usuarios/edu', edu);
  assert.equal(await salvar('POST', edu), 403);
  // The register knows by the name who has taken money.
  assert.equal(await salvar('PUT', { ...zeca, uid, nome: 'Caio' }), 403);
  // Differs from Zeca only in capitals and a space at the end, and so it counts as the same name.
  assert.equal(await salvar('POST', { ...zeca, email: 'outro@cantina.com', nome: 'ZECA ' }), 409);
  // Done by ana, who may give this right. From here on Zeca has more than lia, so she can no
  // longer save his entry, even though the data she sends next is the same.
  assert.equal(await salvar('PUT', { ...zeca, uid, permissoes: mais }, 'ana'), 200);
  // With a new password he could sign in as him.
  assert.equal(await salvar('PUT', { ...zeca, uid, permissoes: mais }), 403);
});
