/*
 * Drives the loyalty programme through a running test platform: orders are written as a customer
 * (rui, eva) or as the manager ana, and the balance is then read back from the customer's account.
 * One server serves all the tests, so shops, accounts and the clock carry over from one to the
 * next. The tests in centro, which gives points, count on rui having 30 again when they begin, so
 * each that changes his balance has to bring it back. Norte collects products instead of points.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import type { Usuario } from '../../../app/accounts/usuario';
import type { Local } from '../../../app/core/business-document/local';
import { askForPix, lineOf, openKitchen, openTomorrow, orderOf } from '../../test/orders';
import { addManager } from '../../test/people';
import { TestPlatform } from '../../test/test-platform';

let server: TestPlatform;

/**
 * Every 10,00 of an order earns a point and a point takes 0,50 off. An order of 50,00 thus earns
 * 5, and a discount of 10,00 costs 20.
 */
const CASHBACK = { on: true, tipo: 'cashback', valPto: '10,00', descPt: '0,50', minPto: 5, limDes: 20, valMin: '0,00' };
// Older programmes lack how many products are earned: it is one.
const PRODUTO = { on: true, tipo: 'produto', qntProdutos: 10, qntProdutosParaGanhar: null, qntDiasExpirar: 30 };
const RUI = 'locais/centro/usuarios/rui';

before(async () => {
  server = await TestPlatform.start();
  server.platform.documents.set('locais/centro', { id: 'centro', fidelidade: CASHBACK });
  server.platform.documents.set('locais/norte', {
    id: 'norte',
    fidelidade: PRODUTO,
    config: { permiteAcrescimoJuros: true },
  });
  for (const local of ['centro', 'norte']) {
    openKitchen(server, local);
    addManager(server, local, 'ana');
    // The balances have no entries in pontos behind them, so an empty list beside a score of 30 is
    // the untouched state that later checks compare with.
    const conta = { score: 30, scoreProdutos: 12, pontos: [] };
    server.platform.documents.set(`locais/${local}/usuarios/rui`, {
      uid: 'rui',
      nome: 'Rui',
      tipo: 'Cliente',
      ...conta,
    });
  }
});
after(() => server.stop());

/**
 * Reads the account anew at each call, so an assertion sees what the last write has left.
 */
const conta = (local = 'centro') => server.platform.documents.get<Usuario>(`locais/${local}/usuarios/rui`)!;
const pedido = (outros: object = {}) => orderOf('rui', 50, { ...outros });
/**
 * Placing is a write by rui himself, and the answer is returned rather than checked, because some
 * tests expect a refusal.
 */
const colocar = (id: string, local = 'centro') =>
  server.update('rui', `locais/${local}/pedidos/${id}`, { status: 'Novo' });
const gasto = (id: string, utilizou: number, valor: number) => ({ pedido: id, utilizou, valor, data: new Date() });

test('an order spends its points once, whatever the app books, and gets them back when it is called off', async () => {
  const caminho = 'locais/centro/pedidos/a';
  assert.equal(await server.set('rui', caminho, pedido({ desc: 10, valor_total: 40 })), 'ok');
  // Older apps book first and place then.
  assert.equal(await server.update('rui', RUI, { pontos: [gasto('a', 1, 10)], score: 99 }), 'ok');
  assert.deepEqual([conta().score, conta().pontos], [30, []]);
  // The second save finds a valid order with the same discount before and after, so gastos leaves
  // it alone. Charging again would need 20 points where 10 are left.
  for (let i = 0; i < 2; i++) assert.equal(await colocar('a'), 'ok');
  assert.equal(conta().score, 10);
  // Nor can the customer undo the charge by writing his old balance back.
  await server.update('rui', RUI, { pontos: [], score: 30 });
  assert.equal(conta().score, 10);

  // This discount costs 20 points as well, but order a has left only 10, so placing it is refused.
  await server.set('rui', 'locais/centro/pedidos/c', pedido({ desc: 10, valor_total: 40 }));
  assert.match(await colocar('c'), /fidelidade mudou/);
  // A rejected order costs nothing any more: its entry goes and its 20 points return, 10 + 20 =
  // 30.
  await server.update('ana', caminho, { status: 'Rejeitado' });
  assert.deepEqual([conta().score, conta().pontos], [30, []]);

  // Also when he thinks of them once the order is placed.
  await server.set('rui', 'locais/centro/pedidos/d', pedido());
  // Each pair is a change to the same order and the balance after it. The discount comes only with
  // the second, so the 20 points leave then and not at the placing.
  for (const [mudanca, score] of [
    [{ status: 'Novo' }, 30],
    [{ desc: 10, valor_total: 40 }, 10],
    [{ status: 'Cancelado' }, 30],
  ] as const) {
    assert.equal(await server.update('rui', 'locais/centro/pedidos/d', mudanca), 'ok');
    assert.equal(conta().score, score);
  }
});

test('of an order that becomes smaller on the telephone, points pay no more than of a small one', async (t) => {
  const { documents } = server.platform;
  const { fidelidade } = documents.get<Local>('locais/centro')!;
  // The order begins at 50,00, above this minimum, and falls to 30,00 with three products, below
  // it. That is what takes the right to the discount away.
  documents.update('locais/centro', { 'fidelidade.valMin': '40,00' });
  // Puts the programme back even when an assertion fails, since the tests that follow use the same
  // shop.
  t.after(() => documents.update('locais/centro', { fidelidade }));
  // An older app leaves the discount as it was. Where none are given, the bill is put right; elsewhere it is the staff's.
  for (const [permiteAcrescimoJuros, fica] of [
    [false, { desc: 0, valor_total: 30 }],
    [true, { desc: 0, valor_total: 20, descontoEquipe: 10 }],
  ] as const) {
    documents.update('locais/centro', { config: { permiteAcrescimoJuros } });
    const caminho = `locais/centro/pedidos/${documents.newId()}`;
    await server.set('rui', caminho, pedido({ desc: 10, valor_total: 40 }));
    assert.equal(await server.update('rui', caminho, { status: 'Novo' }), 'ok');
    assert.equal(conta().score, 10);
    // The total sent is still 30 − 10 = 20. With the discount gone, either the total rises to 30
    // or the 10 stay off as descontoEquipe; in both cases rui gets his points back.
    assert.equal(await server.update('ana', caminho, { produtos: [lineOf(3)], valor_total: 20 }), 'ok');
    assert.partialDeepStrictEqual(documents.get(caminho), fica);
    assert.equal(conta().score, 30);
  }
});

test('points and a coupon take no more off together than one after the other', async () => {
  const { clock, documents } = server.platform;
  documents.update('locais/centro', { valorTaxaQualquer: 5, 'fidelidade.onCupom': true });
  documents.set('locais/centro/usuarios/eva', { uid: 'eva', tipo: 'Cliente', score: 100 });
  // Half off the goods but not off the delivery: for goods of 10,00 the coupon takes 5,00, and the
  // 5,00 for delivery remain to be paid.
  const cupom = { on: true, tipo: 'Cupom', tipoValor: 'Porcentagem', valorDesconto: 50, incluiValorEntrega: false };
  documents.set('locais/centro/cupons_desconto/metade', cupom);
  documents.set('locais/centro/cupons_desconto/de-dez', { ...cupom, valorMinimo: 10 });
  const entrega = { tipo: 'Entregar', endereco_entrega: { logradouro: 'Rua das Flores' }, valor_entrega: 5 };
  // Returns only the answer to the placing; that is where discount, coupon and total are judged
  // together.
  const pedir = async (id: string, desc: number, valor_total: number, cupomId = 'metade') => {
    const caminho = `locais/centro/pedidos/${id}`;
    await server.set('eva', caminho, orderOf('eva', 10, { ...entrega, cupomId, desc, valor_total }));
    return server.update('eva', caminho, { status: 'Novo' });
  };
  // Taking 10,00 by points and 5,00 by coupon would also eat up the delivery. Whichever goes
  // first, the goods can only fall to 0, so 5,00 stay due.
  assert.match(await pedir('os-dois', 10, 0), /mudou para R\$\s5,00/);
  // Points first: 10 − 10 leaves the coupon nothing to halve, and the delivery makes 5. On the
  // next line the coupon goes first: 10 − 5 − 5, and 5 again.
  assert.equal(await pedir('pontos-antes', 10, 5), 'ok');
  assert.equal(await pedir('cupom-antes', 5, 5), 'ok');
  // The 5,00 paid with points leave goods of 5,00, which no longer reach the 10,00 that this
  // coupon asks for.
  assert.match(await pedir('abaixo-do-minimo', 5, 5, 'de-dez'), /precisa comprar no mínimo R\$\s10,00/);
  // Nobody says that his coupon takes off less, so that enough is left for points.
  documents.update('locais/centro', { 'fidelidade.valMin': '6,00' });
  clock.set(new Date(clock.now().getTime() + 61 * 60_000));
  // The total of 7 pretends that the coupon takes 4: 10 − 4 meets the minimum of 6, less 4 by
  // points is 2, plus 5 for delivery. In truth points go first: 10 − 4 = 6, half of it is 3, plus
  // 5 makes 8.
  assert.match(await pedir('cupom-pequeno', 4, 7), /mudou para R\$\s8,00/);
  documents.update('locais/centro/usuarios/eva', { fidelidadeBloqueada: true });
  // The total is now the right one, 8, so the blocked account alone is the reason for the refusal.
  assert.match(await pedir('bloqueada', 4, 8), /fidelidade mudou/);
  documents.update('locais/centro/usuarios/eva', { fidelidadeBloqueada: false });
  // It was there a moment ago, but nobody would take the points out of the account.
  documents.update('locais/centro', { fidelidade: null });
  // Without a programme gastos returns before it charges anything, so an accepted order would have
  // its discount for nothing.
  assert.match(await pedir('sem-programa', 5, 5), /fidelidade mudou/);
  documents.update('locais/centro', { fidelidade: CASHBACK });
});

test('an order for another day keeps its points while it waits for its PIX', async () => {
  const agendamento = openTomorrow(server, 'centro');
  await server.set(
    'rui',
    'locais/centro/pedidos/p',
    pedido({ desc: 10, valor_total: 40, agendado: true, agendamento }),
  );
  askForPix(server, 'centro', 'p');
  // Only the flag is set here, not the status 'Novo'. The points must leave already, 30 − 20 = 10,
  // or another order could spend them during the wait.
  assert.equal(await server.update('rui', 'locais/centro/pedidos/p', { pendenteAgendamento: true }), 'ok');
  assert.equal(conta().score, 10);
  await server.update('rui', 'locais/centro/pedidos/p', { status: 'Cancelado' });
  assert.equal(conta().score, 30);
});

test('a finished order earns its points once, and no more than it is worth', async () => {
  const caminho = 'locais/centro/pedidos/e';
  // Promised for a far larger order, which nobody has placed.
  await server.set('rui', caminho, orderOf('rui', 9000, { pontos: 900 }));
  const { produtos, valor_total } = pedido();
  // The client lowers the total from 9000 to 50, so the promise of 900 points is cut to the 5 that
  // 50,00 are worth.
  await server.update('rui', caminho, { produtos, valor_total });
  assert.equal(await colocar('e'), 'ok');
  // The second save must not credit again; ganhos remembers the path of each order that it has
  // credited.
  for (const status of ['Finalizado', 'Finalizado']) await server.update('ana', caminho, { status });
  assert.equal(conta().score, 35);
  // The score in an entry is the balance before it was added: 30, then 5 earned, makes 35.
  assert.partialDeepStrictEqual(conta().pontos, [{ ganho: 5, score: 30 }]);
  // With the order its earnings go as well, 35 − 5 = 30, and so does the entry.
  assert.equal(await server.remove('ana', caminho), 'ok');
  assert.deepEqual([conta().score, conta().pontos], [30, []]);

  // Nor does he keep those for what the staff has taken off since.
  await server.set('rui', 'locais/centro/pedidos/menor', orderOf('rui', 9000));
  assert.equal(await colocar('menor'), 'ok');
  // Smaller bill and finish arrive in one write, so the points have to be cut before they are
  // credited.
  const menor = { produtos, valor_total, status: 'Finalizado' };
  assert.equal(await server.update('ana', 'locais/centro/pedidos/menor', menor), 'ok');
  assert.equal(conta().score, 35);
  assert.equal(await server.remove('ana', 'locais/centro/pedidos/menor'), 'ok');

  // The end of a shift finishes many in one moment. The others keep what they have earned.
  const juntos = ['um', 'outro'].map((id) => `locais/centro/pedidos/${id}`);
  const { documents } = server.platform;
  for (const um of juntos) documents.set(um, pedido({ status: 'Confirmado', pontos: 5 }));
  // Both orders finish at the same time, so their entries can be told apart only by the order they
  // name. Matched by time, the first removal would take all 10 points.
  documents.together(() => juntos.forEach((um) => documents.update(um, { status: 'Finalizado' })));
  assert.equal(conta().score, 40);
  for (const [i, um] of juntos.entries()) {
    assert.equal(await server.remove('ana', um), 'ok');
    // The first removal leaves 35, the second 30.
    assert.equal(conta().score, 35 - 5 * i);
  }

  // The end of a shift finishes it, too, though nobody has taken it on.
  await server.set('rui', 'locais/centro/pedidos/esquecido', pedido());
  assert.equal(await colocar('esquecido'), 'ok');
  // It goes from 'Novo' straight to 'Finalizado' without a 'Confirmado' between, and so earns
  // nothing, unlike the two above.
  server.platform.documents.update('locais/centro/pedidos/esquecido', { status: 'Finalizado' });
  assert.equal(conta().score, 30);
});

test('products are collected, taken as a reward and lost in time; what was used is not lost again', async () => {
  const { clock, documents, timetable } = server.platform;
  const finalizar = async (id: string, valor_total: number, produtos: object[]) => {
    const caminho = `locais/norte/pedidos/${id}`;
    await server.set('rui', caminho, pedido({ produtos, valor_total }));
    // An older app says itself that a reward is paid.
    const novo = { status: 'Novo', ...(!valor_total && { pago: true }) };
    assert.equal(await server.update('rui', caminho, novo), 'ok');
    await server.update('ana', caminho, { status: 'Finalizado' });
  };
  // Three products on top of the 12 he began with make 15.
  await finalizar('a', 30, [lineOf(3)]);
  assert.equal(conta('norte').scoreProdutos, 15);
  await finalizar('engano', 20, [lineOf(2)]);
  await server.remove('ana', 'locais/norte/pedidos/engano');
  assert.equal(conta('norte').scoreProdutos, 15);
  // One reward costs the 10 products of qntProdutos, so 15 falls to 5 while such an order stands.
  const premio = { produtos: [lineOf(1, { qntResgatado: 1, valor: 0 })], valor_total: 0 };
  await server.set('rui', 'locais/norte/pedidos/troca', pedido());
  for (const [mudanca, scoreProdutos] of [
    [{ status: 'Novo' }, 15],
    [premio, 5],
    [{ status: 'Cancelado' }, 15],
  ] as const) {
    assert.equal(await server.update('rui', 'locais/norte/pedidos/troca', mudanca), 'ok');
    assert.equal(conta('norte').scoreProdutos, scoreProdutos);
  }
  documents.update('locais/norte', { 'fidelidade.valMin': '40,00' });
  // An order of 30,00 is below the new minimum of 40,00 and adds nothing.
  await finalizar('pouco', 30, [lineOf(3)]);
  assert.equal(conta('norte').scoreProdutos, 15);
  await finalizar('b', 0, premio.produtos);
  assert.equal(conta('norte').scoreProdutos, 5);
  // Deleting a finished order only tidies up: the reward was handed over, so its 10 products stay
  // spent.
  assert.equal(await server.remove('ana', 'locais/norte/pedidos/b'), 'ok');
  assert.equal(conta('norte').scoreProdutos, 5);

  await finalizar('dez', 100, [lineOf(10)]);
  // Leaves exactly the price of one reward, so that the next order holds the whole balance.
  documents.update('locais/norte/usuarios/rui', { scoreProdutos: 10 });
  // An order holds them while they expire.
  await server.set('rui', 'locais/norte/pedidos/guarda', pedido(premio));
  assert.equal(await server.update('rui', 'locais/norte/pedidos/guarda', { status: 'Novo' }), 'ok');
  // One day more than the 30 after which the products of this shop expire.
  clock.set(new Date(clock.now().getTime() + 31 * 24 * 60 * 60_000));
  timetable.runAll();
  assert.equal(conta('norte').scoreProdutos, 0, 'The order holds them.');
  assert.equal(conta('norte').pontos?.[0]?.expirado, true);
  assert.equal(await server.update('rui', 'locais/norte/pedidos/guarda', { status: 'Cancelado' }), 'ok');
  assert.equal(conta('norte').scoreProdutos, 0, 'Nor does he get them back for ever.');

  // What the staff gives to a friend earns him nothing.
  const dado = pedido({ produtos: [lineOf(900)], status: 'Finalizado', cliente_solicitou: false });
  await server.set('ana', 'locais/norte/pedidos/dado', { ...dado, valor_total: 1, descontoEquipe: 8999 });
  assert.equal(conta('norte').scoreProdutos, 0);
  // Nor does an order of which nothing is left.
  for (const produtos of [[], null]) {
    const caminho = `locais/norte/pedidos/vazio-${produtos?.length}`;
    const vazio = { ...dado, produtos, valor_total: 0 };
    assert.equal(await server.set('ana', caminho, { ...vazio, status: 'Confirmado' }), 'ok');
    assert.equal(await server.update('ana', caminho, { status: 'Finalizado' }), 'ok');
    assert.equal(await server.remove('ana', caminho), 'ok');
  }

  // Three kinds of 0.01 each bring 1 product in all. The lines are counted together as each kind
  // joins, and only the growth is booked.
  const migalha = (id: string) => lineOf(1, { produto: { ...lineOf(1)['produto']!, id }, qnt: undefined, peso: 0.01 });
  const migalhas = { ...dado, produtos: ['brigadeiro', 'cocada', 'quindim'].map(migalha), valor_total: 40 };
  documents.set('locais/norte/pedidos/migalhas', migalhas);
  assert.equal(conta('norte').scoreProdutos, 1);
});

test('products that an order gives back are as old as they were', async () => {
  const { clock, documents, timetable } = server.platform;
  documents.update('locais/norte', { fidelidade: PRODUTO });
  documents.set('locais/norte/usuarios/eva', { uid: 'eva', tipo: 'Cliente' });
  const inicio = clock.now().getTime();
  const premio = { produtos: [lineOf(1, { qntResgatado: 1, valor: 0 })], valor_total: 0 };
  // Rewards use the oldest products first. Those of 'um' last until day 30, so 'a' returns them on
  // day 25 and they are lost by day 31. Those of 'tres' expire on day 80 while 'c' holds them, so
  // cancelling it on day 83 brings nothing, whereas 'd' returns those of 'quatro' on day 84.
  const passos: [dia: number, faz: string, pedido: string, saldo: number][] = [
    [0, 'Finalizado', 'um', 10],
    [10, 'Finalizado', 'dois', 20],
    [20, 'Novo', 'a', 10],
    [21, 'Novo', 'b', 0],
    [25, 'Cancelado', 'a', 10],
    [31, '', '', 0],
    [35, 'Cancelado', 'b', 10],
    [41, '', '', 0],
    [50, 'Finalizado', 'tres', 10],
    [60, 'Finalizado', 'quatro', 20],
    [70, 'Novo', 'c', 10],
    [82, 'Novo', 'd', 0],
    [83, 'Cancelado', 'c', 0],
    [84, 'Cancelado', 'd', 10],
    [91, '', '', 0],
  ];
  for (const [dia, status, id, saldo] of passos) {
    clock.set(new Date(inicio + dia * 24 * 60 * 60_000));
    // Whatever is due expires before the step of the day, and a row without a status checks
    // nothing but that.
    timetable.runAll();
    const caminho = `locais/norte/pedidos/eva-${id}`;
    // An order to be finished is placed first as well, so 'Finalizado' passes through both
    // branches. A cancellation only touches an order from an earlier row.
    if (status && status !== 'Cancelado') {
      await server.set('eva', caminho, orderOf('eva', 100, status === 'Novo' ? premio : {}));
      assert.equal(await server.update('eva', caminho, { status: 'Novo' }), 'ok');
    }
    if (status && status !== 'Novo') assert.equal(await server.update('ana', caminho, { status }), 'ok');
    assert.equal(documents.get<Usuario>('locais/norte/usuarios/eva')!.scoreProdutos, saldo, `day ${dia}`);
  }
});
