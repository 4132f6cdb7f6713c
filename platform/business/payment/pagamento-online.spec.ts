/*
 * Drives the online payment flow from the HTTP routes down to the stored orders, with an acquirer
 * that can be told to refuse, fall silent or go out of order. One platform is started for the
 * whole run, so documents, clock and charges pile up from test to test and the order of the tests
 * matters. That is why a test notes what had been taken before as `antes` and compares only what
 * was added in front of it. Customers and staff write through the server under their own names,
 * while direct writes to the documents play the platform itself.
 */
import assert from 'node:assert/strict';
import { after, before, beforeEach, test } from 'node:test';
import { GUARDADO } from '../../../app/core/guardado';
import { estornado } from '../../../app/orders/record/estornado';
import { faltaPagar, jaPago } from '../../../app/orders/record/partes-pagas';
import type { Pagamento, Pedido } from '../../../app/orders/record/pedido';
import { recebidoNoApp, recebimentos } from '../../../app/orders/record/recebimentos';
import { CREDENCIAIS } from '../../outside/acquirer/adquirente';
import { lineOf, openTomorrow, orderOf, startKitchen, storeOrder } from '../../test/orders';
import type { TestPlatform } from '../../test/test-platform';
import type { Data } from '../frame/plain-values';
import { bandeiraDo } from './bandeira';
import { somaDeControle } from './codigo-pix';

let server: TestPlatform;

/**
 * The mask keeps the last four digits. The first test looks for the first four and for the code
 * 987, so changing either number means changing its patterns too.
 */
const NUMERO = '4111111111111234';
/**
 * The id is what the shop's `adquirentesAtivas` names for both card and PIX, so one document
 * serves both kinds. The test with the wrong secret writes this object once more to bring the true
 * credentials back.
 */
const ADQUIRENTE = { id: 'mp', nome: 'MercadoPago', ...CREDENCIAIS.MercadoPago };
const cartao = (numero: string) => ({
  numero,
  cvv: '987',
  tipo: 'CREDITO',
  adquirenteId: 'mp',
  nome: 'RUI ALVES',
  dataVencimento: '12/2030',
  mascara: `**** ${numero.slice(-4)}`,
});

// Storing the acquirer's document already sets its `recusada`, as `credenciais` completes that
// write. Rui needs a user document here, because `registrar` notes the acquirer's name for a payer
// only in a document that exists.
before(async () => {
  server = await startKitchen({ nome: 'Cantina', adquirentesAtivas: { credito: 'mp', pix: 'mp' } });
  const { documents } = server.platform;
  documents.set('locais/centro/adquirentes/mp', ADQUIRENTE);
  documents.set('locais/centro/usuarios/rui', { uid: 'rui', nome: 'Rui', tipo: 'Cliente' });
});
// Only the next answer is put back. Whoever changes `conduta`, the clock or a shift has to restore
// it himself, or the tests after his run under it.
beforeEach(() => (server.platform.adquirente.proximo = 'aceito'));
after(() => server.stop());

/**
 * The exclamation mark only quiets the compiler: for an unknown id this gives undefined, and
 * `comecarPedido` relies on that to tell a new order from one already begun.
 */
const ler = (id: string) => server.platform.documents.get<Pedido>(`locais/centro/pedidos/${id}`)!;
const chamar = (caminho: string, corpo: object, uid = 'rui') =>
  server.call('POST', `/api/pagamento-online/${caminho}`, { localId: 'centro', ...corpo }, uid);
const pagar = (pedidoId: string, metodoPagamento = 'credito', uid = 'rui') =>
  chamar('pagar', { pedidoId, metodoPagamento }, uid);
/** What the acquirer really took, and did not give back. */
const cobrado = () =>
  server.platform.adquirente
    .cobrancas()
    .flatMap(({ valor, situacao, devolvido = 0 }) => (situacao === 'paga' ? valor - devolvido : []));

/**
 * Gives the id under which an order names the card in `cartaoPagamento`. Keeping the same number
 * again gives a new id and removes the old document, so an id from an earlier test no longer
 * works.
 */
async function guardarCartao(numero: string): Promise<string> {
  const { answer } = await chamar('cartao', { cartao: cartao(numero) });
  return (answer['data'] as { id: string }).id;
}

/** Begins the order, or changes the one that was begun. */
async function comecarPedido(id: string, reais: number, outros: object = {}): Promise<void> {
  const caminho = `locais/centro/pedidos/${id}`;
  // `outros` goes into a new order here, and is spread last over the update below, so that a
  // status or total in it wins over the one computed from `reais`.
  const pedido = orderOf('rui', reais, { ...outros });
  const { status, produtos, valor_total } = pedido;
  // An order that exists gets only its status, dishes, total and `outros`. What the server has
  // noted about its payment is not sent, just as a phone would save a copy that knows nothing of
  // it. Both ways go through rui's own access, so the rules for customers apply.
  const gravado = ler(id)
    ? server.update('rui', caminho, { status, produtos, valor_total, ...outros })
    : server.set('rui', caminho, pedido);
  assert.equal(await gravado, 'ok');
}

test('a card is kept without its number and code, and only its owner can use or remove it', async () => {
  const id = await guardarCartao(NUMERO);
  const caminho = `locais/centro/usuarios/rui/cartoes/${id}`;
  // Both sides are searched at once: what the shop stores of the card and what the acquirer holds.
  // A number kept on either side would show in the text.
  const guardado = JSON.stringify([server.platform.documents.get(caminho), server.platform.adquirente.cartoes()]);
  assert.match(guardado, /\*\*\*\* 1234/);
  assert.doesNotMatch(guardado, /\b(4111|987)/);

  const { answer } = await chamar('usuario', { metodoPagamento: 'credito' });
  const pagador = answer['id'] as string;
  assert.equal(server.platform.documents.get('locais/centro/usuarios/rui')?.['idMercadoPago'], pagador);
  const endereco = `/api/pagamento-online/cartao/centro/${pagador}/${id}/credito`;
  // Eva sends rui's payer id and card id, both correct. Knowing them must not be enough, so the
  // document is still there afterwards, and she cannot have his order charged either.
  await server.call('DELETE', endereco, undefined, 'eva');
  assert.ok(server.platform.documents.get(caminho));
  await comecarPedido('alheio', 10, { cartaoPagamento: { id } });
  assert.equal((await pagar('alheio', 'credito', 'eva')).status, 404);

  await guardarCartao(NUMERO);
  assert.equal(server.platform.documents.get(caminho), undefined, 'The same card is kept once.');
});

test('nothing is paid through an acquirer that does not know the business, and nobody reads its secret', async () => {
  const caminho = 'locais/centro/adquirentes/mp';
  const { documents } = server.platform;
  const bandeiras = async () =>
    (await server.call('GET', '/api/pagamento-online/buscar-bandeiras/centro/credito')).answer['bandeiras'] as string[];
  // The write goes through `credenciais`, which asks the acquirer whether it knows this pair and
  // sets `recusada`. `Pagadores.adquirente` then treats the shop as having no acquirer, so the app
  // is offered no card brands.
  documents.update(caminho, { clientSecret: 'errado' });
  assert.partialDeepStrictEqual(documents.get(caminho), { clientSecret: GUARDADO, recusada: true });
  assert.equal((await bandeiras()).length, 0);
  documents.update(caminho, ADQUIRENTE);
  assert.partialDeepStrictEqual(documents.get(caminho), { clientSecret: GUARDADO, recusada: false });
  // A form that was opened before sends the mark back.
  documents.update(caminho, { clientSecret: GUARDADO });
  // The mark is not taken for a new secret: `credenciais` sees GUARDADO and checks the one kept in
  // memory instead. Without that, saving the form for another reason would cut the shop off from
  // its acquirer.
  assert.ok((await bandeiras()).length > 0);
});

test('an order is charged once, also when the answer was lost, and anew only when its total has changed', async () => {
  const id = await guardarCartao(NUMERO);
  const antes = cobrado();
  await comecarPedido('a', 50, { cartaoPagamento: { id } });
  // The money is taken but the answer never arrives, so the customer sees a 504 while a charge of
  // 50 stands. The next attempts have to find that charge by its stored name instead of opening
  // another.
  server.platform.adquirente.proximo = 'semResposta';
  assert.equal((await pagar('a')).status, 504);
  // The app knows nothing of the payment and saves its copy again.
  await comecarPedido('a', 50, { cartaoPagamento: { id } });
  // Two taps at the same moment. Both must hear that the order is paid, and the acquirer must
  // still hold 50 once, not twice.
  const respostas = await Promise.all([pagar('a'), pagar('a')]);
  assert.deepEqual(
    respostas.map(({ answer }) => answer['pago']),
    [true, true],
  );
  assert.deepEqual(cobrado(), [50, ...antes]);

  // The old money is given back only when the new card has paid.
  await comecarPedido('a', 70, { cartaoPagamento: { id } });
  // The refusal must leave the 50 alone, since the customer would otherwise have neither payment.
  // When the second attempt succeeds, `confirmar` first marks the 50 as given back and then
  // confirms the 70, so 70 remains and not 120.
  server.platform.adquirente.proximo = 'recusado';
  assert.equal((await pagar('a')).answer['pago'], false);
  assert.deepEqual(cobrado(), [50, ...antes]);
  assert.equal((await pagar('a')).answer['pago'], true);
  assert.deepEqual(cobrado(), [70, ...antes]);
  await server.update('rui', 'locais/centro/pedidos/a', { status: 'Cancelado' });
  assert.deepEqual(cobrado(), antes);
});

test('what was paid for a draft is given back when the order is placed to be paid at the door, or for nothing', async () => {
  const antes = cobrado();
  const tudo = { on: true, tipo: 'Cupom', tipoValor: 'Porcentagem', valorDesconto: 100 };
  server.platform.documents.set('locais/centro/cupons_desconto/tudo', tudo);
  const cartaoPagamento = { id: await guardarCartao(NUMERO) };
  // Each row starts as a draft of 50 paid by card. The first then becomes 70 in cash at the door
  // and is unpaid. The second costs 0 through the coupon and counts as paid because nothing is
  // owed. In both the 50 goes back.
  for (const [id, colocado, pago] of [
    ['troca', { forma_pagamento: 'Dinheiro' }, false],
    ['presente', { cupomId: 'tudo', valor_total: 0 }, true],
  ] as const) {
    await comecarPedido(id, 50, { cartaoPagamento });
    assert.equal((await pagar(id)).answer['pago'], true);
    await comecarPedido(id, 70, { status: 'Novo', ...colocado });
    assert.partialDeepStrictEqual(ler(id), { status: 'Novo', pago });
    assert.deepEqual(cobrado(), antes);
  }
  // He sits down before he has paid the rest.
  await comecarPedido('mesa', 50, { cartaoPagamento });
  await pagar('mesa');
  await comecarPedido('mesa', 70);
  await pagar('mesa', 'pix');
  assert.equal(await server.update('rui', 'locais/centro/pedidos/mesa', { status: 'Aguardando pagamento' }), 'ok');
  assert.equal(await server.update('ana', 'locais/centro/pedidos/mesa', { tipo: 'Consumir' }), 'ok');
  // Refunds and cancelled charges are handed to the acquirer in microtasks after the commit.
  // `setImmediate` fires only once the waiting microtasks have run, so what is compared next is
  // settled. The same wait is used below for the same reason.
  await new Promise(setImmediate);
  assert.deepEqual(cobrado(), antes);
  // Whoever closes the bill would take it for paid.
  assert.partialDeepStrictEqual(ler('mesa'), { status: 'Em andamento', pago: false, forma_pagamento: null });
});

test('whoever pays for what the kitchen is making changes nothing else of it', async () => {
  await comecarPedido('feito', 30);
  const [linha] = ler('feito').produtos;
  // Written straight to the documents, as the state that the kitchen has reached. Asking for a PIX
  // writes to the same order, and must bring back neither an earlier status nor a dish without its
  // mark.
  const naCozinha = { status: 'Em andamento', produtos: [{ ...linha, statusProduto: 'Pronto' }] };
  server.platform.documents.update('locais/centro/pedidos/feito', naCozinha);
  assert.equal((await pagar('feito', 'pix')).status, 200);
  assert.partialDeepStrictEqual(ler('feito'), naCozinha);
});

test('a refused card, a lost one and an acquirer out of order charge nothing', async () => {
  const antes = cobrado();
  // A card with this number can be kept; it is refused only when it is charged. So the refusal
  // comes as an answer with `pago` false and a message for the customer.
  const recusado = await guardarCartao('5111111111110002');
  await comecarPedido('b', 50, { cartaoPagamento: { id: recusado } });
  assert.deepEqual((await pagar('b')).answer, { pago: false, mensagem: 'O cartão foi recusado.' });

  const id = await guardarCartao(NUMERO);
  await comecarPedido('b', 50, { cartaoPagamento: { id } });
  server.platform.adquirente.proximo = 'falha';
  assert.match((await pagar('b')).answer['msg'] as string, /não está respondendo/);

  // The shop still has its document of the card while the acquirer no longer knows it. The search
  // must then give an empty result, and an attempt to pay must end as not paid instead of failing.
  server.platform.adquirente.esquecerCartao(id);
  const { answer } = await chamar('usuario', { metodoPagamento: 'credito' });
  const busca = new URLSearchParams({ usuarioId: answer['id'] as string, localId: 'centro', cartaoId: id });
  const resposta = await server.call('GET', `/api/pagamento-online/cartao?${busca}`, undefined, 'rui');
  assert.deepEqual(resposta.answer, { resultado: {} });
  assert.equal((await pagar('b')).answer['pago'], false);
  assert.deepEqual([cobrado(), Boolean(ler('b').pago)], [antes, false]);
});

test('nobody finds out by trying which cards can be charged', async () => {
  const { answer } = await chamar('cartao', { cartao: cartao('5111111111110002') }, 'eva');
  const cartaoPagamento = { id: (answer['data'] as { id: string }).id };
  await server.set('eva', 'locais/centro/pedidos/tentativa', orderOf('eva', 10, { cartaoPagamento }));
  let recusas = 0;
  // A refusal still answers 200, so the loop counts refusals until another status comes. Ten get
  // through and the eleventh attempt is turned away. Eva has had no card refused before, so her
  // count starts at nought.
  while ((await pagar('tentativa', 'credito', 'eva')).status === 200) recusas++;
  assert.equal(recusas, 10);
});

test('nobody has his money sent to and fro all evening', async () => {
  const { answer } = await chamar('cartao', { cartao: cartao(NUMERO) }, 'ivo');
  const cartaoPagamento = { id: (answer['data'] as { id: string }).id };
  const caminho = 'locais/centro/pedidos/vaivem';
  await server.set('ivo', caminho, orderOf('ivo', 10, { cartaoPagamento }));
  let vezes = 0;
  while ((await pagar('vaivem', 'credito', 'ivo')).status === 200) {
    // The dishes alternate: after the first payment there are 2 for 20 reais, after the second 1
    // for 10, then 2 again. So the bill never has the total that was just paid, and each round
    // moves money anew. Thirty payments pass and the next is turned away.
    const pratos = 1 + (++vezes % 2);
    assert.equal(await server.update('ivo', caminho, { produtos: [lineOf(pratos)], valor_total: pratos * 10 }), 'ok');
  }
  assert.equal(vezes, 30);
});

test('an order reaches the business the moment its PIX is paid, and not before', async () => {
  const { adquirente, clock, documents } = server.platform;
  await comecarPedido('c', 30);
  await pagar('c', 'pix');
  const { chave } = ler('c').pixOnline!;
  await pagar('c', 'pix');
  assert.equal(ler('c').pixOnline?.chave, chave, 'A code that is still good is not replaced.');
  await server.update('rui', 'locais/centro/pedidos/c', { status: 'Aguardando pagamento', pendenteNovo: true });
  const [{ id }] = adquirente.cobrancas();
  // The body claims that the PIX is paid. `avisar` takes only the id from such a call and asks the
  // acquirer, so the claim changes nothing until `pagarPix` has really moved the money.
  const avisar = () => server.call('POST', '/api/pagamento-online/webhook/cielo/centro', { id, pago: true });
  await avisar();
  assert.equal(ler('c').status, 'Aguardando pagamento', 'Anybody can call the address.');
  const antes = cobrado();
  adquirente.pagarPix(id);
  // Meanwhile another shift has begun, and ended. The next one takes along what stands in it.
  const inicio = new Date(clock.now().getTime() + 60_000);
  documents.set('locais/centro/horarios_caixa/outro', { id: 'outro', status: 'Fechado', inicio });
  // The news comes twice, as it may in practice. The second time the payment is already confirmed
  // and `avisar` returns at once, so the 30 is counted once.
  for (let i = 0; i < 2; i++) await avisar();
  assert.deepEqual(cobrado(), [30, ...antes]);
  assert.partialDeepStrictEqual(ler('c'), { status: 'Novo', pago: true, pendenteNovo: false });
  assert.deepEqual(ler('c').data_hora, inicio, "The staff's list of the shift finds it by this date.");
  // A shift that stayed would give its date to orders of later tests as well.
  documents.remove('locais/centro/horarios_caixa/outro');
});

test('nobody can pay the PIX of an order called off, and one paid for another total is given back', async () => {
  const { adquirente } = server.platform;
  const antes = cobrado();
  await comecarPedido('d', 30);
  await pagar('d', 'pix');
  await server.update('rui', 'locais/centro/pedidos/d', { status: 'Cancelado' });
  // Calling the order off makes `desfazer` give up its open charges at the acquirer. Paying that
  // PIX then yields no charge at all, so there is nothing to send back.
  assert.equal(adquirente.pagarPix(adquirente.cobrancas()[0]!.id), undefined);

  await comecarPedido('f', 30);
  await pagar('f', 'pix');
  // Pays the newest charge and brings the news of it. The answer holds how many payments the
  // acquirer has kept since the start of this test, and whether the order counts as paid. A PIX of
  // 30 for a bill that is now 40 gives 0 and false: it came in, did not match and went back.
  const pagarAberto = async () => {
    const [{ id }] = adquirente.cobrancas();
    adquirente.pagarPix(id);
    await server.call('POST', '/api/pagamento-online/webhook/cielo/centro', { id });
    return [cobrado().length - antes.length, Boolean(ler('f').pago)];
  };
  await comecarPedido('f', 40);
  assert.deepEqual(await pagarAberto(), [0, false]);

  // While somebody may be paying for it, nobody puts something else in its place.
  await pagar('f', 'pix');
  // Nine dishes worth 10 each are sent under a line value of 40. The total stays 40, so the open
  // PIX would still match and pay for far more than it should. The price check refuses the change,
  // and the PIX then pays for what was ordered.
  const nove = { produtos: [lineOf(9, { valor: 40 })] };
  assert.match(await server.update('rui', 'locais/centro/pedidos/f', nove), /O preço de Prato mudou/);
  assert.deepEqual(await pagarAberto(), [1, true]);
});

test('an order whose PIX nobody pays keeps nothing from others for long', async () => {
  const { adquirente, clock, timetable } = server.platform;
  const agendamento = openTomorrow(server, 'centro');
  // The two rows are the two searches of `cobrancasAbertas`: an order waiting for its payment, and
  // one for another day, which waits as a draft with `pendenteAgendamento`.
  for (const [id, espera, outros] of [
    ['g', { status: 'Aguardando pagamento', pendenteNovo: true }, {}],
    ['h', { pendenteAgendamento: true }, { agendado: true, agendamento }],
  ] as const) {
    await comecarPedido(id, 30, outros);
    await pagar(id, 'pix');
    assert.equal(await server.update('rui', `locais/centro/pedidos/${id}`, espera), 'ok');
  }
  const situacoes = () => ['g', 'h'].map((id) => ler(id).status);
  const passar = (minutos: number) => {
    clock.set(new Date(clock.now().getTime() + minutos * 60_000));
    timetable.runAll();
  };
  // Fourteen minutes are within the fifteen that a PIX is good for, so both orders stay.
  passar(14);
  assert.deepEqual(situacoes(), ['Aguardando pagamento', 'Em cadastro']);
  // Only the clock moves, to sixteen minutes, and the timetable has not run. The orders are not
  // called off yet, but a new PIX must already be refused, or somebody could prolong his hold on
  // the last dish by asking again and again.
  clock.set(new Date(clock.now().getTime() + 2 * 60_000));
  for (const id of ['g', 'h']) assert.match(String((await pagar(id, 'pix')).answer['msg']), /prazo do PIX acabou/);
  passar(0);
  assert.deepEqual(situacoes(), ['Cancelado', 'Cancelado']);
  // The newest charge comes first, so that of `h` stands before that of `g`.
  const [deH, deG] = adquirente.cobrancas();
  assert.deepEqual(
    [deG, deH].map((cobranca) => adquirente.pagarPix(cobranca!.id)),
    [undefined, undefined],
  );
});

test('whoever has paid his PIX has his order or his money, although the acquirer says nothing', async () => {
  const { adquirente, clock, timetable } = server.platform;
  const cartao = { cartaoPagamento: { id: await guardarCartao(NUMERO) } };
  const antes = cobrado();
  // Each entry says what happens after a PIX of 50 was paid without any news of it, and then the
  // status and the money that must remain. A card paying the same 50 leaves 50 and not 100. A bill
  // changed to 70 and paid by card leaves 70. An order called off leaves nothing, and one merely
  // waited for becomes Novo with its 50.
  const depois: Record<string, [entao: (id: string) => Promise<unknown>, status: string, cobrado: number[]]> = {
    cartao: [async (id) => assert.equal((await pagar(id)).answer['pago'], true), 'Novo', [50]],
    mudado: [
      async (id) => {
        await comecarPedido(id, 70, { status: 'Em cadastro', ...cartao });
        assert.equal((await pagar(id)).answer['pago'], true);
      },
      'Novo',
      [70],
    ],
    cancelado: [(id) => server.update('rui', `locais/centro/pedidos/${id}`, { status: 'Cancelado' }), 'Cancelado', []],
    esperado: [async () => {}, 'Novo', [50]],
  };
  for (const [id, [entao, status, fica]] of Object.entries(depois)) {
    await comecarPedido(id, 50, cartao);
    await pagar(id, 'pix');
    const espera = { status: 'Aguardando pagamento', pendenteNovo: true };
    assert.equal(await server.update('rui', `locais/centro/pedidos/${id}`, espera), 'ok');
    adquirente.conduta = 'calada';
    adquirente.pagarPix(adquirente.cobrancas()[0]!.id);
    await entao(id);
    // Twenty minutes are past the deadline, so an order is called off as soon as nothing is open
    // for it. While the acquirer is out of reach the payment stays pending, `venceu` finds it as
    // `aberto`, and the order waits.
    clock.set(new Date(clock.now().getTime() + 20 * 60_000));
    // Nothing is given up as long as nobody can say whether it was paid.
    adquirente.conduta = 'foraDoAr';
    timetable.runAll();
    adquirente.conduta = 'calada';
    for (let i = 0; i < 2; i++) timetable.runAll();
    assert.deepEqual([ler(id).status, cobrado()], [status, [...fica, ...antes]], id);
    // Gives the money of this round back, so that the next one starts again from `antes`.
    server.platform.documents.update(`locais/centro/pedidos/${id}`, { status: 'Cancelado' });
    await new Promise(setImmediate);
  }
  assert.deepEqual(cobrado(), antes);
  adquirente.conduta = 'avisa';
});

test('a charge is found again when the server fails right after it, and money for nothing goes back', async () => {
  const { adquirente, clock, duties, timetable } = server.platform;
  const cartaoPagamento = { id: await guardarCartao(NUMERO) };
  const antes = cobrado();
  await comecarPedido('falha', 50, { cartaoPagamento });
  // The first write that makes an order paid throws, and the commit is undone after the acquirer
  // has taken the 50. The follower stays registered for all later tests, but the counter has then
  // dropped to nought or below and it throws no more.
  let falhas = 1;
  duties.follow<Pedido>('pedidos', ({ after }) => {
    if (after?.pago && falhas-- > 0) throw new Error('The power is gone.');
  });
  assert.equal((await pagar('falha')).status, 500);
  assert.deepEqual(cobrado(), [50, ...antes]);
  // Twenty attempts at once after the failure. Each finds the charge that was stored before the
  // acquirer heard of it, so all are told that it is paid and only one 50 stands.
  for (const { answer } of await Promise.all(Array.from({ length: 20 }, () => pagar('falha')))) {
    assert.equal(answer['pago'], true);
  }
  assert.deepEqual(cobrado(), [50, ...antes]);

  // Another device changes the draft, and nobody places it.
  await comecarPedido('falha', 80);
  clock.set(new Date(clock.now().getTime() + 3 * 60_000));
  adquirente.conduta = 'foraDoAr';
  // The refund cannot be delivered now and stays noted in memory, as `devolver` removes a note
  // only after the acquirer has answered. The next run, with the acquirer back, sends it.
  timetable.runAll();
  await new Promise(setImmediate);
  assert.deepEqual(cobrado(), [50, ...antes]);
  adquirente.conduta = 'avisa';
  timetable.runAll();
  assert.deepEqual([ler('falha').status, ler('falha').pago, cobrado()], ['Em cadastro', false, antes]);

  adquirente.proximo = 'demorado';
  // The charge takes longer than an attempt waits, so both calls within the same minute end in
  // 504. A minute later the same charge is found paid, and 80 is taken once.
  assert.equal((await pagar('falha')).status, 504);
  assert.equal((await pagar('falha')).status, 504);
  clock.set(new Date(clock.now().getTime() + 60_000));
  assert.equal((await pagar('falha')).answer['pago'], true);
  assert.deepEqual(cobrado(), [80, ...antes]);
});

test('an order says what was paid of it, whoever changes it, and never more than was charged', async () => {
  const caminho = 'locais/centro/pedidos/conta';
  const antes = cobrado();
  const noApp = 'Pagamento online no celular';
  // Each step is who changes what, then the expected `pago`, form, amount still owed and what the
  // acquirer keeps. With 44.5 paid in the app, a bill of 70 lacks 25.5, which the staff then takes
  // in cash. At 60 the cash stays and the app keeps 60 - 25.5 = 34.5. At 20 the cash alone covers
  // the bill, so all of the app's money goes back.
  const passos: [quem: string, mudanca: Data, pago: boolean, forma: string | null, falta: number, fica: number[]][] = [
    ['rui', { status: 'Novo', forma_pagamento: 'Dinheiro' }, true, noApp, 0, [60]],
    ['ana', { produtos: [lineOf(7)], valor_total: 70 }, false, null, 10, [60]],
    ['ana', { produtos: [lineOf(6)], valor_total: 60 }, true, noApp, 0, [60]],
    ['ana', { produtos: [lineOf(5)], valor_total: 50 }, true, noApp, 0, [50]],
    ['ana', { descontoEquipe: 5.5, valor_total: 44.5 }, true, noApp, 0, [44.5]],
    ['ana', { produtos: [lineOf(7)], valor_total: 70, pago: true }, false, null, 25.5, [44.5]],
    ['ana', { status: 'Confirmado', pago: true, forma_pagamento: 'Dinheiro' }, true, 'Dinheiro', 0, [44.5]],
    ['ana', { pago: false }, false, 'Dinheiro', 25.5, [44.5]],
    ['ana', { pago: true }, true, 'Dinheiro', 0, [44.5]],
    ['ana', { produtos: [lineOf(6)], valor_total: 60 }, true, 'Dinheiro', 0, [34.5]],
    ['ana', { produtos: [lineOf(2)], valor_total: 20 }, true, 'Dinheiro', 0, []],
    ['ana', { status: 'Cancelado' }, true, 'Dinheiro', 0, []],
  ];
  await comecarPedido('conta', 60, { cartaoPagamento: { id: await guardarCartao(NUMERO) } });
  await pagar('conta');
  for (const [quem, mudanca, ...esperado] of passos) {
    assert.equal(await server.update(quem, caminho, mudanca), 'ok', JSON.stringify(mudanca));
    await new Promise(setImmediate);
    const { pago, forma_pagamento } = ler('conta');
    // New charges stand in front, so cutting off as many as there were before leaves those of this
    // order.
    const fica = cobrado().slice(0, cobrado().length - antes.length);
    assert.deepEqual([pago, forma_pagamento, faltaPagar(ler('conta')), fica], esperado, JSON.stringify(mudanca));
  }

  // What the staff has only begun for him may still become another order.
  await server.set('ana', 'locais/centro/pedidos/balcao', { ...orderOf('rui', 60), cliente_solicitou: false });
  assert.equal((await pagar('balcao', 'pix')).status, 404);

  // The staff notes a payment in the app that never took place. No stored payment covers the
  // order, so it does not count as paid, whatever was written.
  const semCobranca = { ...orderOf('rui', 30), status: 'Confirmado', pago: true };
  const outro = { ...semCobranca, forma_pagamento: 'Pagamento automático via PIX' };
  await server.set('ana', 'locais/centro/pedidos/semCobranca', outro);
  assert.equal(ler('semCobranca').pago, false);
});

test('what an order has become cheaper goes back once, also when the acquirer hears of it late', async () => {
  const { adquirente, timetable } = server.platform;
  const antes = cobrado();
  await comecarPedido('barato', 60, { cartaoPagamento: { id: await guardarCartao(NUMERO) } });
  await pagar('barato');
  await comecarPedido('barato', 60, { status: 'Novo' });
  // Who may call off no order sends no money back to his friends.
  const permissoes = { menu: ['Pedidos'], pedidos: ['Cadastrar', 'Finalizar'] };
  server.platform.documents.set('locais/centro/usuarios/caio', { empresa: true, tipo: 'Garçom', permissoes });
  assert.match(await server.update('caio', 'locais/centro/pedidos/barato', { valor_total: 1 }), /não tem permissão/);
  adquirente.conduta = 'foraDoAr';
  // The bill falls from 60 to 50 and then to 40 while the acquirer cannot be reached. Both changes
  // write the same note for that charge, first 50 and then 40, and it says what the shop keeps,
  // not what goes back. So one call later leaves 40, and a second run finds no note.
  for (const reais of [50, 40]) {
    const menor = { produtos: [lineOf(reais / 10)], valor_total: reais };
    assert.equal(await server.update('ana', 'locais/centro/pedidos/barato', menor), 'ok');
  }
  await new Promise(setImmediate);
  assert.deepEqual(cobrado(), [60, ...antes]);
  adquirente.conduta = 'avisa';
  for (let i = 0; i < 2; i++) timetable.runAll();
  assert.deepEqual(cobrado(), [40, ...antes]);
  // Once all of it has gone back and the order costs something again, that is a sale like any other.
  const denovo = { valor_total: 40, descontoEquipe: 0 };
  for (const passo of [{ valor_total: 0 }, { pago: false }, denovo, { status: 'Finalizado' }]) {
    assert.equal(await server.update('ana', 'locais/centro/pedidos/barato', passo), 'ok');
  }
  assert.equal(ler('barato').pago, true);
});

test('what the staff has received of an order is not charged in the app, however often it grows', async () => {
  const antes = cobrado();
  await comecarPedido('parte', 20);
  await comecarPedido('parte', 20, { status: 'Novo', forma_pagamento: 'Dinheiro' });
  await server.update('ana', 'locais/centro/pedidos/parte', { pago: true });
  // The 20 in cash stays received, so a bill of 50 asks for 30 in the app and one of 60 asks for
  // 40. When the 40 comes in, `confirmar` gives the earlier 30 back. That is why just one amount
  // is expected in front of `antes` each time.
  for (const [reais, falta] of [
    [50, 30],
    [60, 40],
  ] as const) {
    const maior = { produtos: [lineOf(reais / 10)], valor_total: reais };
    assert.equal(await server.update('ana', 'locais/centro/pedidos/parte', maior), 'ok');
    // Somebody had thought that it would come in cash.
    const formasPagamento = [{ fp: 'Dinheiro', valor: falta }];
    assert.equal(await server.update('ana', 'locais/centro/pedidos/parte', { formasPagamento }), 'ok');
    await pagar('parte', 'pix');
    const [{ id }] = server.platform.adquirente.cobrancas();
    server.platform.adquirente.pagarPix(id);
    await server.call('POST', '/api/pagamento-online/webhook/cielo/centro', { id });
    await new Promise(setImmediate);
    assert.deepEqual([cobrado(), ler('parte').pago, faltaPagar(ler('parte'))], [[falta, ...antes], true, 0]);
    assert.deepEqual((await pagar('parte', 'pix')).answer, { pago: true, mensagem: '' });
    // The staff cannot take back what the acquirer has received: the order stays paid in full. The
    // share from the app is counted in centavos, 3000 for the bill of 50.
    await server.update('ana', 'locais/centro/pedidos/parte', { pago: false });
    assert.deepEqual([ler('parte').pago, jaPago(ler('parte'))], [true, reais]);
    assert.equal(recebidoNoApp(ler('parte')), (reais - 20) * 100);
  }
});

test('what the shop calls a PIX before the news of it is here is no second payment; what goes back can be read', async () => {
  const { adquirente, documents } = server.platform;
  const noApp = 'Pagamento automático via PIX';
  const fechar = (forma_pagamento: string | null) => ({ status: 'Finalizado', pago: true, forma_pagamento });
  const pagas = [{ fp: 'Dinheiro', valor: 10 }];
  // Each case gives what was stored, what then happened to the order, whether a person did it,
  // what must count as received by form, and how much goes back. A PIX noted by the shop is
  // replaced by the real one. Cash noted for the whole 30 is a second payment, so the 30 from the
  // app is returned.
  const casos: [oQue: string, guardado: Data, mudanca: Data, peloCliente: boolean, recebido: object, volta: number][] =
    [
      ['closed as a PIX', {}, fechar('Pix'), true, { [noApp]: 30 }, 0],
      ['closed in cash', {}, fechar('Dinheiro'), true, { Dinheiro: 30 }, 30],
      [
        'its rest called a PIX',
        { partesPagas: pagas },
        { pago: true, forma_pagamento: 'Pix' },
        true,
        { Dinheiro: 10, [noApp]: 20 },
        0,
      ],
      ['closed with its rest as a PIX', { partesPagas: pagas }, fechar('Pix'), true, { Dinheiro: 10, [noApp]: 20 }, 0],
      ['finished by the end of its shift', {}, { status: 'Finalizado' }, false, { [noApp]: 30 }, 0],
      ['handed over besides', { entregou: true }, { status: 'Finalizado' }, false, { [noApp]: 30 }, 0],
      [
        'finished so although a split was noted',
        { formasPagamento: [...pagas, { fp: 'Cartão', valor: 20 }] },
        { status: 'Finalizado' },
        false,
        { [noApp]: 30 },
        0,
      ],
      [
        'finished so when a part had come in',
        { partesPagas: pagas, formasPagamento: [{ fp: 'Cartão', valor: 15 }] },
        { status: 'Finalizado' },
        false,
        { Dinheiro: 10, [noApp]: 20 },
        0,
      ],
      ['called off', {}, { status: 'Cancelado' }, true, {}, 30],
    ];
  for (const [oQue, guardado, mudanca, byClient, recebido, volta] of casos) {
    const caminho = storeOrder(server, { forma_pagamento: 'Dinheiro', ...guardado });
    const pedido = caminho.split('/').at(-1)!;
    await pagar(pedido, 'pix');
    // The customer has paid, but the order does not know it yet. The change that follows is made
    // in that gap, and only the call to the webhook brings the news.
    const { id } = adquirente.pagarPix(adquirente.cobrancas()[0]!.id)!;
    if (byClient) assert.equal(await server.update('ana', caminho, mudanca), 'ok', oQue);
    else documents.update(caminho, mudanca);
    await chamar('webhook/mp/centro', { id });
    await new Promise(setImmediate);
    assert.deepEqual(Object.fromEntries(recebimentos(ler(pedido)).map(({ fp, valor }) => [fp, valor])), recebido, oQue);
    assert.equal(estornado(documents.find<Pagamento>('locais/centro/pagamentos', { where: { pedido } })), volta, oQue);
    assert.equal(ler(pedido).aReceber, undefined, oQue);
  }
  // Of a bill that had grown before the end of its shift, only this much has come in.
  const maior = storeOrder(server, { valor_total: 10 });
  await pagar(maior.split('/').at(-1)!, 'pix');
  // The PIX was opened for 10 and the bill has grown to 30 since. The end of the shift closes it
  // as paid although 20 never came. When the 10 arrives it takes the place of the PIX that was
  // noted, and `aReceber` still says 20.
  documents.update(maior, { valor_total: 30, formasPagamento: [{ fp: 'Pix', valor: 10 }] });
  documents.update(maior, { status: 'Finalizado' });
  const { id } = adquirente.pagarPix(adquirente.cobrancas()[0]!.id)!;
  await chamar('webhook/mp/centro', { id });
  assert.equal(documents.get<Pedido>(maior)!.aReceber, 20);
  // The acquirer is asked at once: a dish less would be given back in cash, and then all of it once more.
  const caminho = storeOrder(server, { forma_pagamento: 'Dinheiro' });
  const pedido = caminho.split('/').at(-1)!;
  await pagar(pedido, 'pix');
  adquirente.pagarPix(adquirente.cobrancas()[0]!.id);
  // Nobody calls the webhook here. `cobrancasAbertas` sees a person mark the order as paid and
  // asks the acquirer in a microtask, so the form has already become the one of the app when it is
  // read below.
  assert.equal(await server.update('ana', caminho, { pago: true, forma_pagamento: 'Pix' }), 'ok');
  assert.equal(ler(pedido).forma_pagamento, noApp);
});

test('a paid order reaches the business although the phone of its customer went off', async () => {
  const { clock, documents, timetable } = server.platform;
  const id = await guardarCartao(NUMERO);
  await comecarPedido('e', 20, { cartaoPagamento: { id } });
  await pagar('e');
  // Right after the payment the draft is left alone, since the phone may still place it. Three
  // minutes later the timetable places it instead.
  timetable.runAll();
  assert.equal(ler('e').status, 'Em cadastro');
  const [paga, nova] = [lineOf(2), lineOf(1, { id: 'l2' })];
  documents.set('locais/centro/carrinhos/c', { uid: 'rui', produtos: [paga, nova], total: 30 });
  // The dishes of this cart are a text and not a list. It must not keep the other cart from being
  // cleared: there the paid 20 leaves and the new dish for 10 remains.
  documents.set('locais/centro/carrinhos/a', { uid: 'rui', produtos: 'estragado' });
  clock.set(new Date(clock.now().getTime() + 3 * 60_000));
  timetable.runAll();
  assert.partialDeepStrictEqual(ler('e'), { status: 'Novo', pago: true });
  // Nobody finds in his cart what he has paid for.
  assert.deepEqual(documents.get('locais/centro/carrinhos/c'), { uid: 'rui', produtos: [nova], total: 10 });
});

test('brands are known by the first digits, and a PIX code carries its checksum', () => {
  const numeros = {
    '4111': 'visa',
    '5555': 'master',
    '2221': 'master',
    '509000': 'elo',
    '3782': 'amex',
    '9999': undefined,
  };
  for (const [numero, bandeira] of Object.entries(numeros)) assert.equal(bandeiraDo(numero), bandeira);
  // This input with this result is the usual check value for the CRC variant, so a wrong start
  // value or polynomial would show here.
  assert.equal(somaDeControle('123456789'), '29B1');
});

test('what was paid at the counter stays so, whatever goes back of an earlier payment in the app', async () => {
  const { adquirente, clock, documents, timetable } = server.platform;
  await comecarPedido('paga-na-loja', 30);
  await pagar('paga-na-loja', 'pix');
  const { id } = adquirente.pagarPix(adquirente.cobrancas()[0]!.id)!;
  await server.call('POST', '/api/pagamento-online/webhook/mp/centro', { id });
  await comecarPedido('paga-na-loja', 20);
  await pagar('paga-na-loja', 'pix');
  const caminho = 'locais/centro/pedidos/paga-na-loja';
  assert.equal(await server.update('rui', caminho, { status: 'Aguardando pagamento' }), 'ok');
  // Whether that PIX has come, only the acquirer says.
  assert.equal(await server.update('ana', caminho, { pago: true }), 'ok');
  // A bare `pago` from the staff is not believed while the order is to be paid by PIX. Once they
  // name cash as the form, the money is their own to vouch for and the order moves on.
  assert.partialDeepStrictEqual(ler('paga-na-loja'), { status: 'Aguardando pagamento', pago: false });
  // He had begun the order shortly before the shift that it comes into.
  const inicio = clock.now();
  documents.set('locais/centro/horarios_caixa/noite', { id: 'noite', status: 'Aberto', inicio });
  assert.equal(await server.update('ana', caminho, { pago: true, forma_pagamento: 'Dinheiro' }), 'ok');
  assert.deepEqual(documents.get(caminho)!['data_hora'], inicio);
  clock.set(new Date(clock.now().getTime() + 20 * 60_000));
  // The second PIX was never paid and is past its deadline by now. Giving it up must not call the
  // order off, because `venceu` spares one that is paid, here in cash.
  for (let i = 0; i < 2; i++) timetable.runAll();
  assert.partialDeepStrictEqual(ler('paga-na-loja'), { status: 'Novo', pago: true });
  assert.deepEqual(await pagar('paga-na-loja', 'pix'), { status: 400, answer: { msg: 'Não há valor a pagar.' } });
  const [primeiro] = documents.find('locais/centro/pagamentos', { where: { pedido: 'paga-na-loja', valor: 30 } });
  assert.equal(primeiro!['status'], 'ESTORNADO');
  // He may have it by now, whatever somebody says of his money.
  assert.equal(await server.update('ana', caminho, { pago: false }), 'ok');
  // Unpaid again and long past the deadline, but already Novo. The searches for overdue orders
  // look only at those awaiting payment and at scheduled drafts, so this one is not called off.
  timetable.runAll();
  assert.equal(ler('paga-na-loja').status, 'Novo');
});
