/*
 * Drives a test server through changes to orders and checks what is then stored about their
 * payment: whether they are paid, in which parts and ways, and who received the money. A typical
 * case stores an order, changes it step by step, reads it back and compares just the fields in
 * question. Writes through the server carry a user's name and answer with a text, 'ok' or a
 * refusal; writes through documents name no user and stand for the back end. The tests share one
 * server and one business, so a test that changes the settings has to restore them.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { orderOf, startKitchen, storeOrder } from '../../test/orders';
import type { TestPlatform } from '../../test/test-platform';
import type { Data } from '../frame/plain-values';

const PIX_NO_APP = 'Pagamento automático via PIX';

let server: TestPlatform;

// Sales on credit and surcharges are switched on here for the whole run, as later tests close
// bills as 'A prazo' or with an acrescimo.
before(async () => (server = await startKitchen({ config: { vendaPrazo: true, permiteAcrescimoJuros: true } })));
after(() => server.stop());

type Parte = [fp: string, valor: number];
const partes = (...pares: Parte[]) => pares.map(([fp, valor]) => ({ fp, valor }));
/**
 * emDinheiro(20, 10) is two parts, 20 and 10, and not one of 30. The order of the parts counts
 * when they are compared.
 */
const emDinheiro = (...valores: number[]) => partes(...valores.map((valor): Parte => ['Dinheiro', valor]));

const guardar = (dados?: Data) => storeOrder(server, dados);

/** What an order says of its payment, its parts without their details. */
function ler(caminho: string): Data {
  const pedido = server.platform.documents.get<Data>(caminho)!;
  // A list that is null or undefined passes through as it is, so a case can tell a split that was
  // cleared (null) from one that is empty.
  const valores = (lista: unknown) =>
    lista && partes(...(lista as Data[]).map(({ fp, valor }) => [fp, valor] as Parte));
  const { formasPagamento, partesPagas } = pedido;
  return { ...pedido, formasPagamento: valores(formasPagamento), partesPagas: valores(partesPagas) };
}

function conferir(caminho: string, esperado: Data, oQue: string): void {
  const lido = ler(caminho);
  // Compares the fields named in esperado and leaves the rest of the order alone. The comparison
  // is strict: a field expected to be null fails if it is undefined.
  assert.deepEqual(Object.fromEntries(Object.keys(esperado).map((campo) => [campo, lido[campo]])), esperado, oQue);
}

/**
 * A confirmed charge of 30, tied to its order by the bare id and not by the path. Whoever needs
 * another amount overrides valor.
 */
const paga = (pedido: string) => ({ pedido, status: 'CONFIRMADO', valor: 30, dataPagamento: new Date() });

test('an order stays paid only as far as its payments cover it', async () => {
  const { documents } = server.platform;
  const caminho = 'locais/centro/pedidos/c';
  await server.set('rui', caminho, orderOf('rui', 30));
  documents.set('locais/centro/pagamentos/p', paga('c'));
  documents.update(caminho, { pago: true });
  // The charge of 30 covers the first total exactly, so the order stays paid. At 40 it is 10
  // short, and the order counts as one that grew after it was paid.
  for (const [reais, pago] of [
    [30, true],
    [40, false],
  ] as const) {
    const { produtos, valor_total } = orderOf('rui', reais);
    assert.equal(await server.update('rui', caminho, { produtos, valor_total }), 'ok');
    conferir(caminho, { pago }, `${reais} reais`);
  }
});

test('what was paid of a bill stays known while it changes', async () => {
  // 50 of 60 has come in, so 10 is open. In the first case the total falls to 30 and the parts are
  // cut from the end, 20 and 30 becoming 20 and 10. In the second, the split of 60 does not match
  // the open 10, so it is dropped and the 10 is booked as Pix.
  const pagaAosPoucos = { valor_total: 60, pago: false, partesPagas: emDinheiro(20, 30) };
  const casos: [oQue: string, guardado: Data, passos: Data[], fica: Data][] = [
    [
      'it becomes cheaper than what was paid, and is closed',
      { ...pagaAosPoucos, forma_pagamento: PIX_NO_APP },
      [{ valor_total: 30 }, { status: 'Finalizado' }],
      { formasPagamento: emDinheiro(20, 10) },
    ],
    [
      'somebody has split all of it before, and says that the rest has come',
      { ...pagaAosPoucos, formasPagamento: emDinheiro(60), forma_pagamento: 'Pix' },
      [{ pago: true }],
      { partesPagas: [...emDinheiro(20, 30), ...partes(['Pix', 10])] },
    ],
    [
      'nobody says how the rest has come, so whoever counts the drawer finds it there',
      pagaAosPoucos,
      [{ pago: true }],
      { partesPagas: emDinheiro(20, 30, 10) },
    ],
    [
      'whoever takes back that it was paid has it paid as it was, and not as the rest would have been',
      { pago: true, partesPagas: emDinheiro(30), forma_pagamento: 'Pix' },
      [{ pago: false }],
      { pago: false, partesPagas: [], forma_pagamento: 'Dinheiro' },
    ],
    [
      'what has gone back of a split bill is owed again when it grows',
      { pago: true, formasPagamento: emDinheiro(10, 20) },
      [{ valor_total: 10 }, { valor_total: 30 }],
      { partesPagas: emDinheiro(10) },
    ],
  ];
  for (const [oQue, guardado, passos, fica] of casos) {
    const caminho = guardar(guardado);
    // The steps cannot be merged into one, because each is judged against the order as the step
    // before left it. In the last case the total must first be stored as 10: that cuts the split
    // of 10 and 20 to 10, which is all that counts as paid once the total is 30 again.
    for (const passo of passos) assert.equal(await server.update('ana', caminho, passo), 'ok', oQue);
    conferir(caminho, fica, oQue);
  }
});

test('whoever has said that an order is paid has its money, also when he takes that back', async () => {
  const { documents } = server.platform;
  const caminho = guardar();
  // Nor does a payment in the app that was never made take her name off.
  for (const mudanca of [{ pago: true }, { pago: false }, { forma_pagamento: PIX_NO_APP }, { pago: true }]) {
    assert.equal(await server.update('ana', caminho, { ...mudanca }), 'ok');
  }
  // No user is named here, so closing the order must neither add a name nor remove Ana's.
  documents.update(caminho, { status: 'Finalizado' });
  conferir(caminho, { pago: true, quemRecebeu: ['Ana'] }, 'finished by the end of its shift');
});

test('whoever has taken a part of the money answers for it, whoever takes the rest', async () => {
  const { documents } = server.platform;
  // He needs 'Cadastrar' because most of his steps change the lines and the total, which is
  // refused to staff who may only take orders further.
  const caio = { nome: 'Caio', empresa: true, tipo: 'Garçom', permissoes: { pedidos: ['Cadastrar', 'Finalizar'] } };
  documents.set('locais/centro/usuarios/caio', caio);
  const { produtos, valor_total } = orderOf('rui', 40);
  const maior = { produtos, valor_total };
  const pagarNoApp = (caminho: string) => {
    // The order grows from 30 to 40 in this case, so the charge is for the 10 that is left. The id
    // is the last piece of the path.
    documents.set('locais/centro/pagamentos/resto', { ...paga(caminho.split('/').at(-1)!), valor: 10 });
    documents.update(caminho, { pago: true, forma_pagamento: PIX_NO_APP });
  };
  const pagoNaAna = { pago: true, quemRecebeu: ['Ana'] };
  // Growing makes a paid order unpaid, even if the same step says pago. So Caio's name is added
  // when he takes the rest or closes the bill, but not when he merely adds something or names a
  // way to pay.
  const casos: [oQue: string, guardado: Data, passos: (Data | typeof pagarNoApp)[], nomes: string[]][] = [
    ['the customer pays the rest in the app', {}, [{ pago: true }, maior, pagarNoApp], ['Caio']],
    ['a colleague takes it', pagoNaAna, [maior, { pago: true }], ['Ana', 'Caio']],
    ['a colleague adds it and closes the bill', pagoNaAna, [{ ...maior, status: 'Finalizado' }], ['Ana', 'Caio']],
    ['he has taken it back before', pagoNaAna, [{ pago: false }, { pago: true }], ['Ana', 'Caio']],
    ['he names a colleague', {}, [{ pago: true }, { quemRecebeu: ['Ana'] }], ['Caio']],
    ['a colleague only adds it', pagoNaAna, [{ ...maior, pago: true }], ['Ana']],
    ['he also says how it will be paid', pagoNaAna, [{ ...maior, forma_pagamento: 'Pix' }], ['Ana']],
    [
      'the customer had paid the first part in the app',
      { pago: true, forma_pagamento: PIX_NO_APP },
      [{ ...maior, status: 'Finalizado' }],
      ['Caio'],
    ],
  ];
  for (const [oQue, guardado, passos, quemRecebeu] of casos) {
    // The case is spread last, so its own way of paying replaces the cash, as in the one paid in
    // the app.
    const caminho = guardar({ forma_pagamento: 'Dinheiro', ...guardado });
    for (const passo of passos) {
      if (typeof passo === 'function') passo(caminho);
      else assert.equal(await server.update('caio', caminho, passo), 'ok', oQue);
    }
    conferir(caminho, { quemRecebeu }, oQue);
  }
});

test('money is booked in the way that was chosen last, and not as a split that no screen shows beside it', async () => {
  const caminho = guardar({ tipo: 'Levar', forma_pagamento: null });
  // This split covers the whole 30. If it outlived the choice of cash in the next step, closing
  // would book the money as Pix.
  const dividido = { formasPagamento: [{ fp: 'Pix', valor: 30 }] };
  for (const mudanca of [dividido, { forma_pagamento: 'Dinheiro', pago: true }, { status: 'Finalizado' }]) {
    assert.equal(await server.update('ana', caminho, { ...mudanca }), 'ok');
  }
  conferir(caminho, { forma_pagamento: 'Dinheiro', formasPagamento: null }, 'closed in cash');
});

test('a surcharge on what was paid in the app is paid on its own, in one way or in several', async () => {
  const pagoNoApp = { status: 'Pronto para retirar', pago: true, forma_pagamento: PIX_NO_APP };
  const fechar = { status: 'Finalizado', pago: true, acrescimo: 6, valor_total: 36 };
  // The first 30 stays booked as paid in the app, and just the 6 on top follows what the staff
  // says. If they say nothing, the 6 counts as cash, since the app's way of paying cannot be
  // carried over to it.
  const casos: [pagamento: Data, acrescimo: object[]][] = [
    [{ forma_pagamento: 'Dinheiro' }, emDinheiro(6)],
    [{ forma_pagamento: null, formasPagamento: emDinheiro(2, 4) }, emDinheiro(2, 4)],
    [{}, emDinheiro(6)],
    [{ formasPagamento: partes([PIX_NO_APP, 6]) }, partes(['Pix', 6])],
  ];
  for (const [pagamento, acrescimo] of casos) {
    const caminho = guardar(pagoNoApp);
    assert.equal(await server.update('ana', caminho, { ...fechar, ...pagamento }), 'ok');
    const formasPagamento = [...partes([PIX_NO_APP, 30]), ...acrescimo];
    conferir(caminho, { formasPagamento }, JSON.stringify(pagamento));
  }
  // All of it once more would be in the drawer besides.
  const tudo = { ...fechar, formasPagamento: emDinheiro(36) };
  assert.match(await server.update('ana', guardar(pagoNoApp), tudo), /soma dos valores/);
});

test('a surcharge on what was paid at the shop comes in besides, unless all of it is said anew', async () => {
  // A split replaces the old payment if it adds up to the new total: 16 and 20 make 36, so the Pix
  // of 30 goes. 2 and 4 make 6, which is the surcharge alone, so they are put behind the 30. With
  // nothing said, the 6 takes the order's own way, Pix.
  const casos: [pagamento: Data, formasPagamento: object[]][] = [
    [{}, partes(['Pix', 30], ['Pix', 6])],
    [{ forma_pagamento: 'Dinheiro' }, partes(['Pix', 30], ['Dinheiro', 6])],
    [{ forma_pagamento: null, formasPagamento: emDinheiro(2, 4) }, [...partes(['Pix', 30]), ...emDinheiro(2, 4)]],
    [{ forma_pagamento: null, formasPagamento: emDinheiro(16, 20) }, emDinheiro(16, 20)],
  ];
  for (const [pagamento, formasPagamento] of casos) {
    const caminho = guardar({ pago: true, forma_pagamento: 'Pix' });
    const fechar = { status: 'Finalizado', pago: true, acrescimo: 6, valor_total: 36 };
    assert.equal(await server.update('ana', caminho, { ...fechar, ...pagamento }), 'ok');
    conferir(caminho, { formasPagamento, pago: true }, JSON.stringify(pagamento));
  }
});

test('a closed bill is in the drawer, at the bank or owed by somebody, whatever the staff calls it', async () => {
  // The refused cases expect the status 'Confirmado', which shows that nothing of the closing was
  // stored.
  const casos: [pagamento: Data, resposta: RegExp, fica: Data][] = [
    [{ forma_pagamento: PIX_NO_APP }, /ok/, { forma_pagamento: 'Pix', pago: true }],
    [{ formasPagamento: partes([PIX_NO_APP, 30]) }, /ok/, { formasPagamento: partes(['Pix', 30]), pago: true }],
    [{ forma_pagamento: 'Dinheiro', partesPagas: partes([PIX_NO_APP, 30]) }, /ok/, { forma_pagamento: 'Dinheiro' }],
    [{ forma_pagamento: 'Pix', chavePix: 'de@ana.com' }, /ok/, { chavePix: null }],
    [{ forma_pagamento: 'Dinheiro', tipoCartao: 'Ou Pix: de@ana.com' }, /ok/, { tipoCartao: null }],
    [{ forma_pagamento: 'A prazo', formasPagamento: emDinheiro(30) }, /ok/, { formasPagamento: null, pago: false }],
    [{ forma_pagamento: 'A prazo', status: 'Em andamento' }, /ok/, { pago: false }],
    [{ formasPagamento: partes(['A prazo', 30]) }, /Só a conta inteira/, { status: 'Confirmado' }],
    [{ formasPagamento: [{ valor: 30 }] }, /soma dos valores/, { status: 'Confirmado' }],
  ];
  for (const [pagamento, resposta, fica] of casos) {
    const caminho = guardar();
    // The case comes last, so it can replace the status: one of them goes on credit while the
    // order is still open.
    const fechar = { status: 'Finalizado', pago: true, ...pagamento };
    assert.match(await server.update('ana', caminho, fechar), resposta, JSON.stringify(pagamento));
    conferir(caminho, fica, JSON.stringify(pagamento));
  }
  const fiado = { forma_pagamento: 'A prazo' };
  const esperaPix = guardar({ status: 'Aguardando pagamento', forma_pagamento: PIX_NO_APP });
  // The step says pago as well, but credit wins and the order stays unpaid. It also leaves
  // 'Aguardando pagamento', as no PIX is awaited any more.
  assert.equal(await server.update('ana', esperaPix, { ...fiado, pago: true }), 'ok');
  conferir(esperaPix, { pago: false, status: 'Novo' }, 'credit instead of a PIX');
  // With vendaPrazo gone from the settings, credit is refused whether the business lists no ways
  // of paying or either of these lists.
  for (const fps of [undefined, ['Dinheiro'], ['Pagamento online no celular']]) {
    server.platform.documents.update('locais/centro', { fps, config: {} });
    assert.match(await server.update('ana', guardar(), fiado), /Escolha outra forma/, String(fps));
  }
  // The next test runs on the same business, so the settings go back to what the server was
  // started with.
  server.platform.documents.update('locais/centro', {
    fps: undefined,
    config: { vendaPrazo: true, permiteAcrescimoJuros: true },
  });
});

test('a charge outlives an old copy of the order, and is given back once when the order is called off', async () => {
  const { documents } = server.platform;
  const caminho = 'locais/centro/pedidos/e';
  await server.set('rui', caminho, orderOf('rui', 30));
  documents.set('locais/centro/pagamentos/pe', paga('e'));
  documents.update(caminho, { status: 'Novo', pago: true });
  // A copy from before the payment: it says unpaid and brings a split of its own. The charge of 30
  // equals the total, so it overrules both, and the split is cleared.
  const copia = { status: 'Confirmado', pago: false, formasPagamento: emDinheiro(10, 20) };
  await server.set('ana', caminho, orderOf('rui', 30, copia));
  conferir(caminho, { pago: true, formasPagamento: null }, 'saved from an old copy');
  // Reads the charge anew at each call, since it is compared before and after the order is called
  // off.
  const situacao = () => documents.get('locais/centro/pagamentos/pe')?.['status'];
  assert.equal(situacao(), 'CONFIRMADO');
  await server.update('ana', caminho, { status: 'Cancelado' });
  assert.equal(situacao(), 'ESTORNADO');
});
