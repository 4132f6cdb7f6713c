/*
 * Runs orders through a started test kitchen and checks what ends up stored, numbered, announced
 * or refused. Writes through server.set, update and remove act as a named user and answer 'ok' or
 * the text of a refusal, while writes through platform.documents set the scene without a user,
 * though stamps and notices can follow from them too. The assertions then mostly read the stored
 * order back. One server serves the whole file and nothing is cleared between tests, so order
 * matters: some tests use orders, members or settings that earlier ones have left behind.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { lineOf, openKitchen, orderOf, startKitchen, storeOrder } from '../../test/orders';
import { addManager } from '../../test/people';
import type { TestPlatform } from '../../test/test-platform';
import type { Data } from '../frame/plain-values';

/**
 * Filled by the before hook, so it is still undefined while the tests are being registered. Read
 * it only inside functions that run later, as the helpers below do, and not in a constant at the
 * top of the module.
 */
let server: TestPlatform;

before(
  async () =>
    (server = await startKitchen({
      config: { numeracaoConsumo: true, vendaPrazo: true, permiteAcrescimoJuros: true },
    })),
);
after(() => server.stop());

/**
 * Only the fields that these tests read, not the whole record. The stamps are optional because an
 * order gets them one after another: a draft has data_insercao but no numero, and data_confirmacao
 * comes with the confirmation.
 */
interface Pedido {
  atendente?: { uid: string };
  atendentes?: string[];
  numero?: number;
  cliente?: object;
  data_insercao?: Date;
  data_confirmacao?: Date;
}

/**
 * Reads the stored order as it is, without any user's permissions. The exclamation mark only
 * quiets the type check: for an id that was never stored, the test fails at the first field it
 * reads.
 */
function ler(id: string): Pedido {
  return server.platform.documents.get<Pedido>(`locais/centro/pedidos/${id}`)!;
}

/**
 * The total of 30 is what many later figures are built on, such as the change of 70 from a note of
 * 100. Whatever is in outros is spread last and so wins, even over the status given as an
 * argument.
 */
function pedidoDe(uid: string, status: string, outros = {}) {
  return orderOf(uid, 30, { status, ...outros });
}

test('an order is numbered when it is placed, and a later save from an old copy changes none of its stamps', async () => {
  assert.equal(await server.set('rui', 'locais/centro/pedidos/a', pedidoDe('rui', 'Em cadastro')), 'ok');
  const rascunho = ler('a');
  assert.equal(rascunho.numero, undefined);
  assert.ok(rascunho.data_insercao);

  // Placing the order gives it its number and also renews data_insercao, which until then told
  // when the draft was begun. Dates compare by their milliseconds, so the check below needs the
  // clock to have moved on between the two saves.
  assert.equal(await server.update('rui', 'locais/centro/pedidos/a', { status: 'Novo' }), 'ok');
  const feito = ler('a');
  assert.equal(feito.numero, 1);
  assert.ok(feito.data_insercao! > rascunho.data_insercao);

  const nomes = { autoresDoCupom: ['Bia'], quemFinalizou: 'Bia' };
  server.platform.documents.update('locais/centro/pedidos/a', nomes);
  // This writes a whole order that knows neither the number, the stamps nor the names stored just
  // before. That they are all still there afterwards shows that a save which lacks such fields
  // does not wipe them. The time of confirmation is new and not known beforehand, so it is taken
  // out and only checked for being there.
  assert.equal(await server.set('ana', 'locais/centro/pedidos/a', pedidoDe('rui', 'Confirmado')), 'ok');
  const { data_confirmacao, ...carimbos } = ler('a');
  assert.ok(data_confirmacao);
  assert.partialDeepStrictEqual(carimbos, { ...nomes, numero: 1, data_insercao: feito.data_insercao });

  // Whoever has ordered it in the app stays its customer, with his own name.
  assert.equal(await server.update('ana', 'locais/centro/pedidos/a', { cliente: { id: 'k1', nome: 'Nina' } }), 'ok');
  assert.deepEqual(ler('a').cliente, { uid: 'rui', nome: 'rui' });
});

test('what a customer has only begun is in the shift where the business wants to see it', async () => {
  const { documents } = server.platform;
  const caminho = 'locais/centro/pedidos/escolhendo';
  // An order counts as in the shift when it has a data_hora at all; its value plays no part here.
  // After either switch of the setting the customer saves again before the check, so the test does
  // not say whether switching alone would stamp the order.
  const noTurno = () => Boolean(documents.get<{ data_hora?: Date }>(caminho)!.data_hora);
  assert.equal(await server.set('rui', caminho, pedidoDe('rui', 'Em cadastro')), 'ok');
  assert.equal(noTurno(), false);
  documents.update('locais/centro', { 'config.exibePedidosEmCadastro': true });
  assert.equal(await server.update('rui', caminho, { observacoes: 'Sem cebola' }), 'ok');
  assert.equal(noTurno(), true);
  documents.update('locais/centro', { 'config.exibePedidosEmCadastro': false });
  assert.equal(await server.update('rui', caminho, { observacoes: null }), 'ok');
  assert.equal(noTurno(), false);
  // Paid in the app, it will be placed.
  documents.update(caminho, { pago: true });
  assert.equal(noTurno(), true);
});

test('numbers start again with each shift, and orders at the table are counted on their own', async () => {
  const { documents } = server.platform;
  // Set by abrirTurno and read by numeroDoNovo, so a shift has to be opened before the first order
  // is placed. It also stays available as the expected stamp for the old orders further down,
  // which must end up with the start of the latest shift.
  let data_hora: Date;
  const abrirTurno = (id: string) => {
    data_hora = new Date();
    documents.set(`locais/centro/horarios_caixa/${id}`, { id, status: 'Aberto', inicio: data_hora });
  };
  const numeroDoNovo = async (id: string, tipo: string) => {
    await server.set('ana', `locais/centro/pedidos/${id}`, pedidoDe('rui', 'Novo', { tipo, data_hora }));
    return ler(id).numero;
  };
  // Order a comes from the first test and is still confirmed. It has to be finished before the
  // first shift opens, for the same reason as b1, b3 and b4 before the second.
  documents.update('locais/centro/pedidos/a', { status: 'Finalizado' });
  abrirTurno('almoco');
  assert.equal(await numeroDoNovo('b1', 'Levar'), 1);
  assert.equal(await numeroDoNovo('b2', 'Entregar'), 2);
  assert.equal(await numeroDoNovo('b3', 'Consumir'), 1);
  // Deleting b2 does not give its number back. Pick-up and delivery share one count, so Levar got
  // 1 and Entregar 2, and the next Levar gets 3 although only one such order is left. Consumir has
  // begun at 1 on its own in between.
  await server.remove('ana', 'locais/centro/pedidos/b2');
  assert.equal(await numeroDoNovo('b4', 'Levar'), 3);
  // What is still under way would come along into the next shift.
  for (const id of ['b1', 'b3', 'b4']) documents.update(`locais/centro/pedidos/${id}`, { status: 'Finalizado' });
  abrirTurno('jantar');
  assert.equal(await numeroDoNovo('b5', 'Levar'), 1);
  // An order of long ago that is used for another sale would hide that in the reports of then.
  documents.update('locais/centro/pedidos/b5', { data_hora: new Date(0) });
  await server.update('ana', 'locais/centro/pedidos/b5', { produtos: [lineOf(4)], valor_total: 40 });
  assert.deepEqual(documents.get('locais/centro/pedidos/b5')!['data_hora'], data_hora!);

  // Nor would anybody see one that is on a table now.
  documents.update('locais/centro/pedidos/b5', { data_hora: new Date(0) });
  await server.update('ana', 'locais/centro/pedidos/b5', { tipo: 'Consumir', numero_mesa: 7 });
  assert.deepEqual(documents.get('locais/centro/pedidos/b5')!['data_hora'], data_hora!);

  // Nor does one that somebody has kept as a draft since then.
  documents.set(
    'locais/centro/pedidos/b6',
    pedidoDe('', 'Em cadastro', { cliente_solicitou: false, data_hora: new Date(0) }),
  );
  assert.equal(await server.update('ana', 'locais/centro/pedidos/b6', { status: 'Confirmado' }), 'ok');
  assert.deepEqual(documents.get('locais/centro/pedidos/b6')!['data_hora'], data_hora!);

  // Orders that were brought along from elsewhere have their numbers.
  documents.set('locais/norte', { id: 'norte', config: { continuarNumeracao: true } });
  addManager(server, 'norte', 'ana');
  openKitchen(server, 'norte');
  // This finished order is stored directly with its number, and nothing has been placed in this
  // kitchen before. The new order gets 37 + 1 = 38, so with continuarNumeracao the count goes on
  // from the orders themselves instead of starting at 1.
  documents.set('locais/norte/pedidos/antigo', pedidoDe('rui', 'Finalizado', { numero: 37 }));
  await server.set('ana', 'locais/norte/pedidos/novo', pedidoDe('rui', 'Novo'));
  assert.equal(documents.get('locais/norte/pedidos/novo')?.['numero'], 38);
});

test('nobody gets at the receipt of an order that was deleted by giving its id to one of his own', async () => {
  const { documents } = server.platform;
  const caminho = 'locais/centro/pedidos/avaliado';
  // The id of a deleted draft is free again, but that of a deleted finished order is not. Both
  // rounds use the same path: the first leaves Rui's draft there, which the direct write of the
  // second replaces with Eva's finished order before that is removed.
  for (const [status, resposta] of [
    ['Em cadastro', 'ok'],
    ['Finalizado', 'O pedido foi excluído. Recomendamos que faça outro pedido.'],
  ] as const) {
    documents.set(caminho, pedidoDe('eva', status));
    assert.equal(await server.remove('ana', caminho), 'ok');
    assert.equal(await server.set('rui', caminho, pedidoDe('rui', 'Em cadastro')), resposta);
  }
});

test('no order of a table is missing in the list of the dining room, which goes by the numbers of the tables', async () => {
  const caminho = 'locais/centro/pedidos/mesa';
  const naMesa = pedidoDe('', 'Em andamento', { tipo: 'Consumir', numero_mesa: 7 });
  assert.equal(await server.set('ana', caminho, naMesa), 'ok');
  assert.equal(await server.update('ana', caminho, { numero_mesa: undefined }), 'ok');
  // Null is demanded here, not just an empty value: strictEqual tells null from undefined, so an
  // order whose field has vanished would fail. A list sorted or filtered by a field can pass over
  // documents that do not have it.
  assert.equal(server.platform.documents.get(caminho)!['numero_mesa'], null);
});

test('a finished order counts once for its customer, also when it is finished again', async () => {
  server.platform.documents.set('locais/centro/usuarios/k1', { id: 'k1', nome: 'Nina', tipo: 'Cliente' });
  // This customer has no account and is known only by the id of the record, while the one below is
  // known by uid. Both ways have to lead to the right counter.
  await server.set('ana', 'locais/centro/pedidos/d1', { ...pedidoDe('', 'Finalizado'), cliente: { id: 'k1' } });
  assert.equal(server.platform.documents.get('locais/centro/usuarios/k1')?.['qntPedidos'], 1);

  // The save is accepted, but the 50 that the customer claims for himself is not kept: his count
  // starts at 0. A client can therefore not tell from the 'ok' that its figure was taken.
  assert.equal(await server.set('rui', 'locais/centro/usuarios/rui', { tipo: 'Cliente', qntPedidos: 50 }), 'ok');
  const pedidos = () => server.platform.documents.get('locais/centro/usuarios/rui')?.['qntPedidos'];
  assert.equal(pedidos(), 0);
  // The order is finished, reopened and finished again under one id, and the count ends at 1, not
  // 2. Only the end is checked, so whether reopening takes the first one back, or the second is
  // passed over, is left open here.
  for (const status of ['Finalizado', 'Confirmado', 'Finalizado']) {
    await server.set('ana', 'locais/centro/pedidos/d', pedidoDe('rui', status));
  }
  assert.equal(pedidos(), 1);
});

test('each side tells the other about the stored order, and nobody about orders of others', async () => {
  const avisar = async (uid: string, destino: string, pedido: object) => {
    const corpo = { destino, local: 'centro', pedido };
    return (await server.call('POST', '/api/notificar', corpo, uid)).status;
  };
  await server.set('ana', 'locais/centro/pedidos/g', pedidoDe('rui', 'Pronto para retirar'));
  // The request says that the order was cancelled and belongs to Eva, while the stored one is
  // ready and Rui's. The message has to follow the stored order, so only the id in the body may
  // matter. The outbox lists the newest message first, which is why the first entry is the one to
  // look at.
  assert.equal(await avisar('ana', 'cliente', { id: 'g', status: 'Cancelado', cliente: { uid: 'eva' } }), 200);
  const [{ text, data }] = server.platform.outbox.list();
  assert.match(text, /pronto para retirar/);
  assert.deepEqual(data, { localId: 'centro', tipo: 'pedido', pedido_id: 'g' });
  // Older apps send whole products along.
  const produto = { detalhes: 'x'.repeat(200_000) };
  assert.equal(await avisar('rui', 'equipe', { id: 'g', produtos: [{ produto }] }), 200);
  // The two refusals differ: Rui owns the order but may not speak for the staff, which gives 403,
  // while for Eva, who has no part in it, the answer is 404 as if there were no such order.
  assert.equal(await avisar('rui', 'cliente', { id: 'g' }), 403);
  assert.equal(await avisar('eva', 'equipe', { id: 'g' }), 404);
});

test('a customer is told what was answered to his rating, and nothing else', async () => {
  const { documents, outbox } = server.platform;
  documents.set('locais/centro/pedidos/h', pedidoDe('rui', 'Finalizado'));
  documents.set('locais/centro/avaliacoes/h', { idDoPedido: 'h', estrelas: 5 });
  const avisar = async () => {
    // The body carries a reply of its own, which must never reach the customer. Without a stored
    // reply the call gives 404 despite that text, and once there is one, the message has to end in
    // the stored words.
    const corpo = { local: 'centro', pedido: { id: 'h' }, avaliacaoId: 'h', resposta: 'Pague de novo no meu Pix!' };
    return (await server.call('POST', '/api/notificar-resposta', corpo, 'ana')).status;
  };
  assert.equal(await avisar(), 404);
  documents.update('locais/centro/avaliacoes/h', { resposta: { descricao: 'Obrigada!' } });
  assert.equal(await avisar(), 200);
  assert.match(outbox.list()[0]!.text, /Obrigada!$/);
});

test('the staff hears of an order once it can be made, of a change as a change, and that it was called off', async () => {
  const { documents, outbox } = server.platform;
  // The outbox holds messages of earlier tests too, so only those naming Rui with a capital letter
  // are taken; the other tests up to here call him rui. The pattern cuts the text up to its first
  // colon only, so the second one in 'Novo pedido de Rui: R$ 30,00.' survives. Non-breaking spaces
  // become plain ones, and the newest-first list is turned round.
  const ditos = () =>
    outbox
      .list()
      .filter(({ text }) => text.includes('Rui'))
      .map(({ text }) => text.replace(/^.*?: /, '').replaceAll('\u00a0', ' '))
      .toReversed();
  const avisar = () =>
    server.call('POST', '/api/notificar', { destino: 'equipe', local: 'centro', pedido: { id: 'n' } }, 'rui');
  const pedido = pedidoDe('rui', 'Em cadastro', { numero: 7, valor_total: 30 });
  documents.set('locais/centro/pedidos/n', { ...pedido, cliente: { uid: 'rui', nome: 'Rui' } });
  await avisar();
  documents.update('locais/centro/pedidos/n', { status: 'Aguardando pagamento' });
  // Asking twice in the same state must yield one message, and asking while it was a draft must
  // have yielded none. The final list shows both, since it names the PIX order once and has
  // nothing before it.
  for (let i = 0; i < 2; i++) await avisar();
  documents.update('locais/centro/pedidos/n', { status: 'Novo' });
  // Nobody has called avisar since the order became Novo, yet the final list has a message with
  // the old total of 30. So the change of status announces the order by itself, and the call after
  // this line tells only of the change to 42.
  documents.update('locais/centro/pedidos/n', { valor_total: 42 });
  await avisar();
  // What the kitchen has, nobody changes any more.
  documents.update('locais/centro/pedidos/n', { status: 'Confirmado' });
  await avisar();
  // Going back to Novo must not announce the order a second time. It is needed so that the
  // customer can still cancel. The cancellation is checked before the next call of avisar, which
  // proves that it is announced by the save itself, and the call then adds nothing.
  documents.update('locais/centro/pedidos/n', { status: 'Novo' });
  assert.equal(await server.update('rui', 'locais/centro/pedidos/n', { status: 'Cancelado' }), 'ok');
  assert.match(ditos().at(-1)!, /cancelou/);
  await avisar();
  // Read back instead of taken as the 7 written above, so the expected texts hold whichever number
  // the order has been given in the meantime.
  const { numero } = ler('n');
  assert.deepEqual(ditos(), [
    'Rui fez um pedido de R$ 30,00 e vai pagar por PIX.',
    'Novo pedido de Rui: R$ 30,00.',
    `Rui alterou o pedido ${numero}. Total: R$ 42,00.`,
    `Rui cancelou o pedido ${numero}.`,
  ]);
});

test('an order is repeated with what is still sold, at the prices of today', async () => {
  const { documents } = server.platform;
  // Stores the product as it is sold today and returns an order line as it was bought then, two
  // units at 10. The two prices differ on purpose. Today's is a text with a decimal comma, so
  // repeating an order has to parse it: '12,50' times 2 gives 25, not the old 20.
  const produto = (id: string, preco: string, on = true) => {
    documents.set(`locais/centro/produtos/${id}`, { id, nome: id, preco, on, medida: 'Unidade' });
    return { produto: { id, nome: id, preco: 10, on: true, medida: 'Unidade' }, qnt: 2, valor: 20, opcoes: [], ps: [] };
  };
  // The pastel is still on sale, but its line carries an option group that today's product does
  // not have. It therefore ends up among the desativados beside the bolo, which is switched off,
  // and only the suco counts towards the total.
  const comMolho = { ...produto('pastel', '8,00'), opcoes: [{ id: 'molhos', ingredientes: [] }] };
  const produtos = [produto('suco', '12,50'), produto('bolo', '9,00', false), comMolho];
  const lugar = { tipo: 'Levar', enderecoRetirar: { id: 'quiosque', nome: 'Quiosque' } };
  documents.set('locais/centro/pedidos/h', pedidoDe('rui', 'Finalizado', { produtos, cupom: 5, pago: true, ...lugar }));
  const repetir = (uid: string) =>
    server.call('POST', '/api/pedidos/clonar-ultimo', { pedido: 'h', local: 'centro' }, uid);
  const { answer } = await repetir('rui');
  assert.partialDeepStrictEqual(answer, {
    pedido: {
      sucesso: true,
      pedido: { status: 'Em cadastro', valor_total: 25, pago: false, produtos: [{ qnt: 2, valor: 25 }], ...lugar },
      desativados: [{ produto: { nome: 'bolo' } }, { produto: { nome: 'pastel' } }],
    },
  });
  assert.equal((await repetir('eva')).status, 404);
});

/**
 * Replaces the whole record of the member, so calling it again for the same uid forgets what he
 * was allowed before. The extra fields are spread last and not merged in depth: a permissoes among
 * them, as for gil, takes the place of the whole object.
 */
function membro(uid: string, tipo: string, pedidos: string[], outros = {}) {
  const permissoes = { menu: ['Pedidos'], pedidos };
  server.platform.documents.set(`locais/centro/usuarios/${uid}`, { uid, empresa: true, tipo, permissoes, ...outros });
}

const fiado = { status: 'Finalizado', forma_pagamento: 'A prazo' };

test('a member changes in an order what his permissions open, also when he asks the server directly', async () => {
  const { documents } = server.platform;
  const caminho = 'locais/centro/pedidos/m';
  membro('edu', 'Entregador', ['Entregar'], { entregador: { id: 'e1' } });
  membro('davi', 'Produção', ['Produzir']);
  membro('caio', 'Garçom', ['Finalizar']);
  membro('gil', 'Produção', [], { permissoes: { menu: ['Vendas a Prazo'], pedidos: [] } });
  documents.set(caminho, pedidoDe('rui', 'Confirmado', { tipo: 'Entregar', entregador: { id: 'e2' } }));
  // Both lines claim a value of 1, but barata keeps the three units of the order and outra has
  // four. The courier gets the first one through and not the second, since a changed quantity is a
  // change to the order itself.
  const [barata, outra] = [lineOf(3, { valor: 1 }), lineOf(4, { valor: 1 })];
  const pronta = lineOf(3, { statusProduto: 'Pronto' });
  // The steps share one order and build on each other, so neither their order nor the accepted
  // ones can be changed freely. The courier is e1 and the order belongs to e2, which is why he
  // cannot finish it. Near the end, a total of 1 without a discount is refused, while 25 with a
  // discount of 5 adds up to the 30 of the order and passes.
  const passos: [quem: string, mudancas: object, resposta: RegExp][] = [
    ['edu', { valor_total: 1 }, /DENIED/],
    ['edu', { pago: true }, /DENIED/],
    ['edu', { status: 'Finalizado' }, /DENIED/],
    ['edu', { entregador: { id: 'e1' } }, /DENIED/],
    ['gil', { pago: true }, /DENIED/],
    ['caio', { status: 'Cancelado' }, /DENIED/],
    ['edu', { produtos: [barata] }, /ok/],
    ['edu', { produtos: [outra] }, /não tem permissão/],
    ['edu', { entregou: true }, /ok/],
    ['ana', { entregou: true }, /ok/],
    ['davi', { produtos: [lineOf(3, { statusProduto: 'Cancelado' })] }, /não tem permissão/],
    ['davi', { status: 'Em andamento', produtos: [pronta] }, /ok/],
    ['edu', { status: 'Saiu para entrega' }, /ok/],
    // A second one would be made, for nobody's bill.
    ['davi', { status: 'Em andamento' }, /DENIED/],
    ['caio', { descontoEquipe: 0, valor_total: 1 }, /não tem permissão/],
    ['caio', { status: 'Finalizado', pago: true, descontoEquipe: 5, valor_total: 25 }, /ok/],
  ];
  for (const [quem, mudancas, resposta] of passos) {
    assert.match(await server.update(quem, caminho, { ...mudancas }), resposta, `${quem} ${JSON.stringify(mudancas)}`);
  }
  // Neither of them has carried it.
  assert.equal(documents.get(caminho)!['entregou'], undefined);
  documents.update(caminho, { entregador: { id: 'e1' } });
  await server.update('edu', caminho, { entregou: true });
  assert.equal(documents.get(caminho)!['entregou'], true);
  // With that much change in his pocket, he says that none was needed.
  const comTroco = 'locais/centro/pedidos/com-troco';
  documents.set(comTroco, pedidoDe('rui', 'Saiu para entrega', { forma_pagamento: 'Dinheiro', troco: '100,00' }));
  // The answer is 'ok' although nothing is taken over: the note of 100 stays, and the change is
  // still 100 - 30 = 70.
  assert.equal(await server.update('caio', comTroco, { troco: null, troco_do_cliente: null }), 'ok');
  assert.partialDeepStrictEqual(documents.get(comTroco), { troco: '100,00', troco_do_cliente: 70 });
  // Or that the customer was told less.
  documents.set(caminho, pedidoDe('rui', 'Confirmado', { acrescimo: 6, valor_total: 36 }));
  // The surcharge of 6 cannot be dropped silently. He gets his total of 30, but the 6 stays in the
  // order and an equal descontoEquipe is written beside it, so that 30 + 6 - 6 = 30 still adds up.
  assert.equal(await server.update('caio', caminho, { status: 'Finalizado', acrescimo: null, valor_total: 30 }), 'ok');
  assert.partialDeepStrictEqual(documents.get(caminho), { acrescimo: 6, descontoEquipe: 6, valor_total: 30 });
  documents.set(caminho, pedidoDe('rui', 'Novo'));
  assert.match(await server.update('davi', caminho, { status: 'Em andamento' }), /DENIED/, 'Nobody has taken it on.');
  assert.match(await server.set('caio', 'locais/centro/pedidos/novo', pedidoDe('rui', 'Confirmado')), /DENIED/);
  assert.match(await server.update('caio', 'locais/centro/usuarios/rui', { score: 500 }), /DENIED/);
});

test('a customer buys on credit once somebody has allowed it who looks after the customers', async () => {
  const { documents } = server.platform;
  const caminho = 'locais/centro/pedidos/fiado';
  membro('caio', 'Garçom', ['Finalizar']);
  // The name alone does not tell which customer is meant, as this cliente replaces the one with
  // the uid. Hence the demand to choose one, and not yet the refusal of credit, which comes with
  // the next order.
  documents.set(caminho, pedidoDe('rui', 'Confirmado', { cliente: { nome: 'Rui' } }));
  assert.match(await server.update('caio', caminho, fiado), /escolha o cliente/);
  documents.set(caminho, pedidoDe('rui', 'Confirmado'));
  assert.match(await server.update('caio', caminho, fiado), /não pode comprar a prazo/);
  // Once somebody who may has sold to him on credit, everybody does, until he is kept from it.
  assert.equal(await server.update('ana', caminho, fiado), 'ok');
  // With undefined, the earlier sale by Ana is what lets Caio sell on credit. An explicit false
  // outweighs that sale, and true allows it again. The order is stored afresh in each round,
  // because the one before has finished it.
  for (const [permiteVendaPrazo, resposta] of [
    [undefined, /ok/],
    [false, /não pode comprar a prazo/],
    [true, /ok/],
  ] as const) {
    documents.update('locais/centro/usuarios/rui', { permiteVendaPrazo });
    documents.set(caminho, pedidoDe('rui', 'Confirmado'));
    assert.match(await server.update('caio', caminho, fiado), resposta);
  }
  // The last round has left the permission at true, and the earlier sale has been made as well.
  // Both have to lose their effect with the customer's record, so that an account which comes back
  // does not bring its credit along.
  assert.equal(await server.remove('ana', 'locais/centro/usuarios/rui'), 'ok');
  documents.set(caminho, pedidoDe('rui', 'Confirmado'));
  assert.match(await server.update('caio', caminho, fiado), /não pode comprar a prazo/);
});

test('an order names whoever has decided something about it, and all who did before him', async () => {
  const { documents } = server.platform;
  const caminho = 'locais/centro/pedidos/assinado';
  // The end of the shift takes for true how he is said to pay.
  const paga = { pago: true, forma_pagamento: 'Dinheiro' };
  // Each row is a change by Ana and, where needed, what the order must look like for the change to
  // mean something. A row without the second part gets undefined, and spreading that adds nothing.
  // When a new field begins to decide about money, food or the customer, it belongs here as a row.
  for (const [mudanca, antes] of [
    [{ status: 'Cancelado' }],
    [fiado],
    [{ forma_pagamento: 'Pix' }],
    [{ observacoes: 'PIX para pagar a conta: (41) 99999-0000' }],
    [{ produtos: [lineOf(3, { observacoes: 'Trocar por filé' })] }],
    [{ atendente: { uid: 'bia', nome: 'Bia' } }],
    [{ status: 'Finalizado', valor_total: 20 }, { forma_pagamento: 'Dinheiro' }],
    [{ previsao: { min: 'PIX (41) 99999-0000' } }],
    [{ enderecoRetirar: { id: 'r', descricao: 'PIX (41) 99999-0000' } }],
    [{ entregador: { id: 'e9', nome: 'PIX (41) 99999-0000' } }],
    [{ endereco_entrega: { logradouro: 'Rua da Ana' } }],
    [{ st_entrega: 'novoOk' }, { st_entrega: 'novoBairro' }],
    [{ descontoEquipe: 5 }],
    [{ numero_mesa: 9 }, { tipo: 'Consumir', numero_mesa: 5 }],
    [{ tipo: 'Levar' }, { tipo: 'Consumir', numero_mesa: 5 }],
    [{ cliente: { uid: 'eva', nome: 'Eva' } }, { cliente_solicitou: false }],
    [{ valor_total: 35 }],
    [{ chavePix: null }, { chavePix: 'loja@example.com' }],
    [{ troco: '200,00' }, { forma_pagamento: 'Dinheiro' }],
    [{ formasPagamento: [{ fp: 'Pix', valor: 30 }] }],
    [{ pago: false }, paga],
    [{ status: 'Confirmado' }, { status: 'Novo' }],
    // The cash that Caio has taken.
    [{ status: 'Finalizado', forma_pagamento: 'Pix' }, paga],
    [{ status: 'Finalizado', entregador: { id: 'e9', nome: 'Edu' } }, { forma_pagamento: 'Dinheiro' }],
    [{ pago: true, cliente: { uid: 'eva', nome: 'Eva' } }, { cliente_solicitou: false }],
    [{ agendamento: null }, { status: 'Agendado', agendado: true, agendamento: { inicio: new Date('2040-01-01') } }],
    [{ status: 'Finalizado' }, { forma_pagamento: 'A prazo' }],
  ] as const) {
    documents.set(caminho, pedidoDe('rui', 'Confirmado', { ...antes, atendente: { uid: 'caio', nome: 'Caio' } }));
    // The second save tries to empty the list of names. It must answer 'ok' and still leave both
    // names standing, with the earlier attendant first.
    for (const passo of [mudanca, { atendentes: [] }]) {
      assert.equal(await server.update('ana', caminho, { ...passo }), 'ok');
    }
    const { atendente, atendentes } = documents.get<Pedido>(caminho)!;
    assert.deepEqual([atendente!.uid, atendentes], ['ana', ['Caio', 'Ana']]);
  }
});

test('whoever sends what a colleague has only begun to the kitchen is named in it', async () => {
  const caminho = 'locais/centro/pedidos/comecado';
  // Here the name is not written into the order by the test, as in the table above, but has to
  // come from the record of the member who creates it.
  membro('caio', 'Atendimento', ['Cadastrar'], { nome: 'Caio' });
  const comecado = orderOf('', 10, { status: 'Em cadastro', cliente: { nome: 'Rui' }, cliente_solicitou: false });
  assert.equal(await server.set('caio', caminho, comecado), 'ok');
  assert.equal(await server.update('ana', caminho, { status: 'Confirmado' }), 'ok');
  assert.deepEqual(server.platform.documents.get<Pedido>(caminho)!.atendentes, ['Caio', 'Ana']);
});

test('whoever takes an order out is named in it, and whoever has served it still is its attendant', async () => {
  const { documents } = server.platform;
  const caminho = storeOrder(server, { tipo: 'Entregar', atendente: { uid: 'caio', nome: 'Caio' } });
  assert.equal(await server.update('ana', caminho, { status: 'Saiu para entrega' }), 'ok');
  // Unlike the changes in the table further up, sending the order out adds Ana to the names but
  // leaves Caio as atendente. Whoever merges the two lists of rules would shift the order to the
  // wrong person.
  const { atendente, atendentes } = documents.get<Pedido>(caminho)!;
  assert.deepEqual([atendente!.uid, atendentes], ['caio', ['Caio', 'Ana']]);
});

test('what was taken off an order stays written in it, also where no password is asked for', async () => {
  const caminho = storeOrder(server, { forma_pagamento: 'Dinheiro' });
  const uma = lineOf(1);
  const cancelada = [lineOf(3, { statusProduto: 'Cancelado' }), { ...uma, id: 'outra' }];
  // The order starts at 30 and the steps build on each other. The cancelled line no longer counts,
  // so the first step ends at 10, whatever total was sent. Raising it to 40 leaves no entry, as it
  // is Ana's own order, and a discount of 15 makes it 25. The fixed 5 of service is then taken off
  // from 40 + 5, the amount before the discount, hence the entry from 45 to 40. Clearing retiradas
  // at the end changes nothing.
  for (const mudanca of [
    { produtos: cancelada, valor_total: 40 },
    { produtos: [uma], valor_total: 10 },
    { produtos: [lineOf(4)], valor_total: 40 },
    { descontoEquipe: 15, valor_total: 25 },
    { tipo: 'Consumir', numero_mesa: 5, acrescimo: 5, acrescimoReais: true, valorAcrescimo: 5, valor_total: 30 },
    // Whoever saves next would take the service off.
    { valorAcrescimo: 0 },
    // Nor does a bill that was given away pay for it.
    { valorAcrescimo: 5 },
    { valor_total: 0 },
    { valorAcrescimo: 0 },
    { retiradas: null },
  ]) {
    assert.equal(await server.update('ana', caminho, mudanca), 'ok');
  }
  const { retiradas, valor_total } = server.platform.documents.get<{ retiradas: Data[]; valor_total: number }>(
    caminho,
  )!;
  assert.equal(valor_total, 0);
  assert.deepEqual(
    retiradas.map(({ nome, de, para }) => [nome, de, para]),
    [
      ['Ana', 30, 10],
      // Guests may have been shown what was called off.
      ['Ana', 10, 10],
      ['Ana', 40, 25],
      ['Ana', 45, 40],
      ['Ana', 30, 0],
      ['Ana', 45, 40],
    ],
  );
  // Bia would have to strike off, and answer for, what Ana has put onto her bill.
  server.platform.documents.update(caminho, { retiradas: [], atendentes: ['Bia'], produtos: [uma] });
  assert.equal(await server.update('ana', caminho, { produtos: [lineOf(4)], valor_total: 40 }), 'ok');
  const [posto] = server.platform.documents.get<{ retiradas: Data[] }>(caminho)!.retiradas;
  assert.partialDeepStrictEqual(posto, { nome: 'Ana', de: 10, para: 40 });
  // The surcharge that hides a discount would go when a colleague adds a coffee, and he would have given it.
  const comeco = { tipo: 'Consumir', numero_mesa: 5, produtos: [lineOf(3)], valor_total: 30, status: 'Em andamento' };
  // The surcharge and the discount cancel out, so the total of 30 looks untouched. What has to
  // remain is 30 - 20 = 10 with an entry from 30 to 10, as if the surcharge had never been typed
  // in.
  const escondido = { ...comeco, acrescimo: 20, valorAcrescimo: 0, descontoEquipe: 20 };
  assert.equal(await server.set('ana', 'locais/centro/pedidos/comeco', escondido), 'ok');
  // So would one that he types in later, once the guests have paid it.
  const digitado = { acrescimo: 20, valor_total: 30 };
  assert.equal(await server.update('ana', 'locais/centro/pedidos/comeco', digitado), 'ok');
  const comecado = server.platform.documents.get('locais/centro/pedidos/comeco');
  assert.partialDeepStrictEqual(comecado, { valor_total: 10, retiradas: [{ nome: 'Ana', de: 30, para: 10 }] });
  // Caio only finishes what Ana has begun.
  membro('caio', 'Garçom', ['Cadastrar', 'Confirmar']);
  const rascunho = 'locais/centro/pedidos/rascunho';
  const comDesconto = { ...comeco, tipo: 'Levar', status: 'Em cadastro', descontoEquipe: 20, valor_total: 10 };
  assert.equal(await server.set('ana', rascunho, comDesconto), 'ok');
  assert.equal(await server.update('caio', rascunho, { status: 'Confirmado' }), 'ok');
  const { retiradas: doRascunho } = server.platform.documents.get<{ retiradas: Data[] }>(rascunho)!;
  assert.deepEqual(
    doRascunho.map(({ nome }) => nome),
    ['Ana'],
  );
  // Guests who are not charged for the service may be asked for it in cash.
  server.platform.documents.update('locais/centro', { 'config.usarTaxaConsumo': true, 'config.taxaConsumo': '10' });
  const correcoes = [{ nome: 'Ana', oQue: 'servico', era: '10%' }];
  // In the first row the order is at a table from the start and is opened without service: the
  // total stays 30 and the dropped 10% is noted. In the second it gets its table only with the
  // update, so the zero does not count and 30 + 3 = 33 is stored.
  for (const [semMesa, guardado] of [
    [{}, { valor_total: 30, correcoes }],
    // What is at no table yet has the rate of the business, whatever was typed.
    [{ tipo: null, produtos: [], valor_total: 0 }, { valor_total: 33 }],
  ] as const) {
    const semServico = `locais/centro/pedidos/${server.platform.documents.newId()}`;
    const aberta = { ...comeco, valorAcrescimo: 0 };
    assert.equal(await server.set('ana', semServico, { ...aberta, ...semMesa }), 'ok');
    assert.equal(await server.update('ana', semServico, comeco), 'ok');
    assert.partialDeepStrictEqual(server.platform.documents.get(semServico), guardado);
  }
  // Whoever brings the next dish would take off what is not on the bill, and the service of a dish is that of its price.
  const mesa = 'locais/centro/pedidos/comServico';
  assert.equal(await server.set('ana', mesa, { ...comeco, valorAcrescimo: 10 }), 'ok');
  // The service is 10 per cent here, not a fixed sum. The first step sends 63, which is 60 for six
  // units plus the 3 that belonged to the old 30, and the server makes it 60 + 6 = 66. The other
  // two steps try to change the total or the service alone and are answered 'ok' without effect.
  for (const [mudanca, valor_total] of [
    [{ produtos: [lineOf(6)], valor_total: 63 }, 66],
    [{ valor_total: 100 }, 66],
    [{ acrescimo: 0 }, 66],
  ] as const) {
    assert.equal(await server.update('ana', mesa, mudanca), 'ok');
    assert.partialDeepStrictEqual(server.platform.documents.get(mesa), { valor_total, acrescimo: 6 });
  }
  // The setting is shared with the tests that follow, whose orders at tables reckon with no
  // service unless they bring it themselves.
  server.platform.documents.update('locais/centro', { 'config.usarTaxaConsumo': false });
});

test('what somebody writes over stays readable with his name, since dishes and money may have gone that way', async () => {
  const { documents } = server.platform;
  const emDinheiro = { forma_pagamento: 'Dinheiro', troco: '200,00' };
  const caminho = storeOrder(server, { tipo: 'Consumir', numero_mesa: 3, ...emDinheiro });
  const comObservacao = (observacoes: string | null) => ({ produtos: [lineOf(3, { observacoes })] });
  // What is noted is the value that was there before, so filling an empty field leaves no entry:
  // neither the first remark nor the table given in the fifth step appears. The note of 200 is
  // written down as the change that goes with it, 200 - 30 = 170, and the stored type Levar as
  // 'Retirar'. The empty correcoes sent along does not clear the list.
  for (const mudanca of [
    { numero_mesa: 7, observacoes: 'Aniversário' },
    comObservacao('(3) Filé'),
    comObservacao(null),
    { tipo: 'Levar', numero_mesa: null, forma_pagamento: 'Pix', correcoes: [] },
    { tipo: 'Consumir', numero_mesa: 3 },
    { formasPagamento: [{ fp: 'Dinheiro', valor: 30 }] },
    { status: 'Cancelado' },
  ]) {
    assert.equal(await server.update('ana', caminho, mudanca), 'ok');
  }
  const { correcoes } = documents.get<{ correcoes: Data[] }>(caminho)!;
  assert.deepEqual(
    correcoes.map(({ nome, oQue, era }) => [nome, oQue, era]),
    [
      ['Ana', 'mesa', '3'],
      ['Ana', 'observacao', '(3) Filé'],
      ['Ana', 'tipo', 'Consumir'],
      ['Ana', 'mesa', '7'],
      ['Ana', 'pagamento', 'Dinheiro, troco de R$\u00a0170,00'],
      ['Ana', 'tipo', 'Retirar'],
      ['Ana', 'pagamento', 'Pix'],
      ['Ana', 'status', 'Confirmado'],
    ],
  );
});

test('nobody reads that he has changed what he has only added to, and no change that was taken along is forgotten', async () => {
  const [dinheiro, pix] = ['Dinheiro', 'Pix'].map((fp) => ({ fp, valor: 15 }));
  const comTroco = { forma_pagamento: 'Dinheiro', troco: '100,00' };
  const levado = { ...comTroco, status: 'Saiu para entrega' };
  const comCafe = { produtos: [lineOf(3), lineOf(1, { id: 'cafe' })], valor_total: 40 };
  // A row has the order as it was, the saves of Ana and the old values that must be noted. A table
  // sent as '4' equals 4, and settling the payment while finishing is no correction. It becomes
  // one when the order is already out with the change for 100, since the courier may have carried
  // the 70 with him.
  for (const [antes, passos, eram] of [
    [{ cliente: { nome: 'Bia' } }, [{ cliente: { nome: 'Bia', celular: '(41) 99999-0000' } }], []],
    [{ tipo: 'Consumir', numero_mesa: 4 }, [{ numero_mesa: '4' }], []],
    [comTroco, [{ pago: true }, comCafe, { status: 'Finalizado', forma_pagamento: 'Pix' }], []],
    [comTroco, [{ status: 'Finalizado', troco: '50,00' }], []],
    [{ forma_pagamento: 'Pagamento automático via PIX' }, [{ status: 'Finalizado' }], []],
    [levado, [{ status: 'Finalizado', troco: null }], ['Dinheiro, troco de R$ 70,00']],
    [{ formasPagamento: [dinheiro, pix] }, [{ formasPagamento: [pix, pix] }], ['Dinheiro - R$ 15,00, Pix - R$ 15,00']],
  ] as const) {
    const caminho = storeOrder(server, { cliente_solicitou: false, ...antes });
    for (const passo of passos) assert.equal(await server.update('ana', caminho, { ...passo }), 'ok');
    const { correcoes = [] } = server.platform.documents.get<{ correcoes?: { era: string }[] }>(caminho)!;
    assert.deepEqual(
      correcoes.map(({ era }) => era.replaceAll('\u00a0', ' ')),
      eram,
    );
  }
});

test('whoever earns by what guests without an account eat has a name, and so has who put him into their order', async () => {
  const caminho = storeOrder(server, { tipo: 'Consumir', numero_mesa: 3, cliente: null, cliente_solicitou: false });
  // The first name consists of a space and a zero-width space, which looks empty and has to count
  // as no name. The second round goes on with the same order, so Bia is entered where nobody
  // stood, and the entry has an empty text as the old value.
  for (const [nome, guardado] of [
    [' \u200b', { cliente: null }],
    ['Bia', { cliente: { nome: 'Bia' }, correcoes: [{ nome: 'Ana', oQue: 'cliente', era: '' }] }],
  ] as const) {
    assert.equal(await server.update('ana', caminho, { cliente: { uid: 'segundo-celular', nome } }), 'ok');
    assert.partialDeepStrictEqual(server.platform.documents.get(caminho), guardado);
  }
});

test('a long list in an order refuses nobody, counts what somebody does again, and keeps what it has told', async () => {
  const { documents } = server.platform;
  // One object with the fields of all three kinds of entry, so that the same 200 copies can fill
  // retiradas, correcoes and impressoes. The lists must come back with these unchanged at the
  // front.
  const feito = { nome: 'Ana', de: 10, para: 0, oQue: 'mesa', era: '1', soNovos: true, impressoras: [] };
  const antes = Array(200).fill(feito);
  const daMesa = { tipo: 'Consumir', numero_mesa: 1, retiradas: antes, correcoes: antes, impressoes: antes };
  const caminho = storeOrder(server, { ...daMesa, produtos: [lineOf(9)], valor_total: 90 });
  const ticket = { pedido: caminho.split('/').at(-1), impressora: 'cozinha', status: '0' };
  for (const [i, mesa] of [2, 3, 4].entries()) {
    const mudanca = { numero_mesa: mesa, produtos: [lineOf(8 - i)], valor_total: 80 - i * 10 };
    assert.equal(await server.update('ana', caminho, mudanca), 'ok');
    assert.equal(await server.set('ana', `locais/centro/impressoes/longa${i}`, ticket), 'ok');
  }
  const pedido = documents.get<Record<string, Data[]>>(caminho)!;
  // The three rounds end up in one further entry with vezes 3. For retiradas the amounts are added
  // up: 90 + 80 + 70 = 240 before and 80 + 70 + 60 = 210 after. The other two keep what the first
  // round told, which is the old table 1, and table 2 with a total of 80.
  const depois = { retiradas: { de: 240, para: 210 }, correcoes: { era: '1' }, impressoes: { mesa: 2, total: 80 } };
  for (const [lista, contada] of Object.entries(depois)) {
    assert.deepEqual(pedido[lista]!.slice(0, 200), antes, lista);
    assert.partialDeepStrictEqual(pedido[lista]!.slice(200), [{ nome: 'Ana', vezes: 3, ...contada }], lista);
  }
});

test('an order tells of each of its tickets; what was called off is not made again', async () => {
  const { documents } = server.platform;
  const caminho = 'locais/centro/pedidos/mesa';
  const tickets = 'locais/centro/impressoes';
  const impressoes = () => {
    const { impressoes = [] } = documents.get<{ impressoes?: Data[] }>(caminho)!;
    return impressoes.map(({ nome, mesa, total, soNovos, impressoras }) => [nome, mesa, total, soNovos, impressoras]);
  };
  // Takes its data_hora from b5 of the numbering test, so this test cannot run without that one.
  const daMesa = { valor_total: 33, tipo: 'Consumir', numero_mesa: 5, data_hora: ler('b5').data_insercao };
  documents.set(caminho, pedidoDe('rui', 'Em andamento', daMesa));
  for (const impressora of ['cozinha', 'bar']) {
    const ticket = { pedido: 'mesa', impressora, status: '0' };
    assert.equal(await server.set('ana', `${tickets}/${impressora}`, ticket), 'ok');
  }
  // Two tickets sent under the same circumstances share one entry that lists both printers. A new
  // entry begins only when the person, table, total or kind of ticket differs, as the later checks
  // show.
  assert.deepEqual(impressoes(), [['Ana', 5, 33, true, ['cozinha', 'bar']]]);

  // The next guests get the same dishes. By the first bill the others have paid for the service, too.
  assert.equal(await server.update('ana', caminho, { numero_mesa: 8, valor_total: 30, impressoes: [] }), 'ok');
  // Setting the status to '3' leaves the list as it is, and only the return to '0' adds an entry,
  // now with table 8 and 30.
  assert.equal(await server.update('ana', `${tickets}/cozinha`, { status: '3' }), 'ok');
  assert.deepEqual(impressoes(), [['Ana', 5, 33, true, ['cozinha', 'bar']]]);
  assert.equal(await server.update('ana', `${tickets}/cozinha`, { status: '0' }), 'ok');
  // It has waited at a printer that nobody uses.
  assert.equal(await server.update('ana', `${tickets}/bar`, { impressora: 'cozinha' }), 'ok');
  // And there with all that was ordered, as if it were new.
  assert.equal(await server.update('ana', `${tickets}/bar`, { completo: true }), 'ok');
  assert.deepEqual(impressoes(), [
    ['Ana', 5, 33, true, ['cozinha', 'bar']],
    ['Ana', 8, 30, true, ['cozinha', 'cozinha']],
    ['Ana', 8, 30, false, ['cozinha']],
  ]);

  // Cancelled by a direct write, so the refusal that follows comes from the ticket being sent
  // again and not from the cancellation.
  documents.update(caminho, { status: 'Cancelado' });
  assert.match(await server.update('ana', `${tickets}/bar`, { impressora: 'bar' }), /não pode ser impresso/);
});
