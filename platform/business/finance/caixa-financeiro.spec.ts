/*
 * Sends openings, orders and entries through a running platform and checks what the cash registers
 * of one place then hold. The tests share one `server` with its data and run in file order. A
 * register left by one test is the predecessor of the next, so each test but the last closes its
 * own before it ends. Writes made through `server` go in as a user and meet the refusals meant for
 * clients, while those made through `server.platform.documents` get round these and still move the
 * sums.
 */
import assert from 'node:assert/strict';
import { once } from 'node:events';
import { after, before, test } from 'node:test';
import { initializeApp } from 'firebase/app';
import { connectAuthEmulator, getAuth, signInWithCustomToken } from 'firebase/auth';
import * as lite from 'firebase/firestore/lite';
import type { CaixaFinanceiro } from '../../../app/finance/caixa-financeiro';
import type { Despesa } from '../../../app/finance/despesa';
import type { Lancamento } from '../../../app/finance/lancamento';
import type { Pedido } from '../../../app/orders/record/pedido';
import { openKitchen, orderOf } from '../../test/orders';
import { addManager } from '../../test/people';
import { startServer } from '../../test/server-process';
import { TestPlatform } from '../../test/test-platform';
import type { Data, Stored } from '../frame/plain-values';

const CAIXAS = 'locais/centro/caixas_financeiro';
const PEDIDOS = 'locais/centro/pedidos';

let server: TestPlatform;

before(async () => {
  server = await TestPlatform.start();
  for (const uid of ['ana', 'bia']) addManager(server, 'centro', uid);
  // Registers closed by `fechar` are expected to carry this name in `quemFechou`, so it has to
  // differ from Ana's.
  server.platform.documents.update('locais/centro/usuarios/bia', { nome: 'Bia' });
  openKitchen(server, 'centro');
  const financeiroConfig = { ativado: true, ativadoCaixa: true };
  server.platform.documents.set('locais/centro', {
    config: { vendaPrazo: true, permiteAcrescimoJuros: true, financeiroConfig },
  });
});
after(() => server.stop());

/**
 * The `!` hides a missing document from the type checker only: a wrong id shows up as a failure on
 * the first field that is read.
 */
function caixa(id: string): Stored<CaixaFinanceiro> {
  return server.platform.documents.get<CaixaFinanceiro>(`${CAIXAS}/${id}`)!;
}

function ler(id: string): Stored<Pedido> {
  return server.platform.documents.get<Pedido>(`${PEDIDOS}/${id}`)!;
}

/**
 * Sends made-up values along with each opening: another id, a colleague's name and 999 of cash
 * received. The back end has to drop them, so every register opened here also tests that.
 * `saldoInicial` is `unknown` so that a test can send text, and it stands after the spread so that
 * nothing invented replaces it.
 */
const abrir = (id: string, saldoInicial: unknown = 100) => {
  const inventado = { id: 'outro', usuario: { uid: 'ana', nome: 'Bia' }, recebimentosDinheiro: 999 };
  return server.set('ana', `${CAIXAS}/${id}`, { ...inventado, status: 'aberto', saldoInicial });
};
/**
 * Bia closes what Ana has opened, so a mix-up between opener and closer would be seen.
 */
const fechar = (id: string) => server.update('bia', `${CAIXAS}/${id}`, { status: 'fechado' });
/**
 * The id of the entry comes first, then that of the register. Using an entry id again repeats or
 * changes that entry instead of adding one, and some tests rely on it.
 */
const lancar = (id: string, no: string, tipo: string, valor: unknown) =>
  server.set('ana', `${CAIXAS}/${no}/lancamentos/${id}`, { id, tipo, valor, observacao: 'Feira' });
/**
 * Unless `pedido` says otherwise, the order is worth 50, belongs to the customer rui, is already
 * confirmed and is written by Ana as staff.
 */
const pedir = (id: string, pedido: Data) =>
  server.set('ana', `${PEDIDOS}/${id}`, orderOf('rui', 50, { status: 'Confirmado', ...pedido }));
const mudar = (id: string, mudanca: Data) => server.update('ana', `${PEDIDOS}/${id}`, mudanca);

/** What came into a register and left it otherwise than by a new order. */
function lancamentos(id: string) {
  // Each entry becomes a text such as "saida 50 Pix". Entries made by hand carry no way of
  // payment, and `trim` takes off the space this leaves, as in "saida 0.2". The texts are sorted,
  // so the order in which entries were made is not checked.
  return server.platform.documents
    .find<Lancamento>(`${CAIXAS}/${id}/lancamentos`)
    .map(({ tipo, valor, formaPagamento }) => [tipo, valor, formaPagamento].join(' ').trim())
    .toSorted();
}

test('once the next register is open, the last one stays as it was counted, whatever changes in its orders', async () => {
  assert.equal(await abrir('almoco'), 'ok');
  // The customer hands over 100,00 and gets change, but only the 50 of the bill may count as
  // received.
  await pedir('a', { forma_pagamento: 'Dinheiro', troco: '100,00', pago: true });
  await pedir('b', { forma_pagamento: 'Dinheiro', pago: true });
  await pedir('c', { forma_pagamento: 'Pix', pago: true });
  await pedir('d', { forma_pagamento: 'Maquininha de cartão' });
  // This order was never marked as paid. Finishing it is what brings its 50 by card into the
  // register.
  await mudar('d', { status: 'Finalizado' });
  await mudar('c', { status: 'Cancelado' });
  // The drawer began with 100, two orders brought 50 each in cash and the card brought 50: 250 in
  // all. The Pix came in and went out again, which leaves 0 there and one "saida" among the
  // entries.
  const soma = { recebimentosDinheiro: 100, recebimentosPix: 0, saldoFinal: 250 };
  assert.partialDeepStrictEqual(caixa('almoco'), { id: 'almoco', ...soma });
  assert.deepEqual(lancamentos('almoco'), ['saida 50 Pix']);
  // The name on the order may be that of a colleague.
  const [estorno] = server.platform.documents.find<Lancamento>(`${CAIXAS}/almoco/lancamentos`);
  assert.match(estorno!.observacao, /^Estorno: Pedido nº \d+ - rui \(lançado por Ana\)$/);
  assert.equal(await fechar('almoco'), 'ok');
  // This copy is compared in full further down, so any later change to the closed register fails
  // the test, be it a sum, a date or a name.
  const contado = caixa('almoco');
  assert.ok(contado.dataFechamento);
  assert.equal(contado.quemFechou, 'Bia');

  assert.equal(await abrir('jantar', 0), 'ok');
  // All the cash was taken home, and part of it could have gone elsewhere.
  assert.equal(caixa('jantar').diferenca, -200);
  // More would go out of the drawer than has come in.
  await mudar('a', { recebidoNoCaixa: [{ fp: 'Dinheiro', valor: 500 }] });
  // The bill has grown by 10 reais, and the rest is paid in another way.
  await mudar('b', { ...orderOf('rui', 60, { status: 'Confirmado' }), pago: true });
  // The first 50 of this order were counted at lunch in cash. Only the 10 by which it has grown
  // reach the open register, and only they are Pix.
  await mudar('b', { pago: true, forma_pagamento: 'Pix' });
  await mudar('b', { status: 'Finalizado' });
  await mudar('a', { status: 'Cancelado' });
  // The 500 that Ana claimed for the first order have no effect: cancelling it gives back the 50
  // that were really taken. The drawer opened with 0, so its cash is -50, and the 10 by Pix bring
  // the whole to -40.
  assert.deepEqual(lancamentos('jantar'), ['pedido 10 Pix', 'saida 50 Dinheiro']);
  assert.partialDeepStrictEqual(caixa('jantar'), { saldoFinalDinheiro: -50, saldoFinal: -40 });

  // Whoever deletes a finished order takes nothing out of the drawer.
  assert.equal(await server.remove('ana', `${PEDIDOS}/b`), 'ok');
  // The lunch register now has a line for the 50 in cash of the deleted order, while the next
  // check shows that its sums are the same as before.
  assert.deepEqual(lancamentos('almoco'), ['pedido 50 Dinheiro', 'saida 50 Pix']);
  assert.deepEqual(caixa('almoco'), contado);
  assert.equal(caixa('jantar').saldoFinal, -40);
  // But what was paid in the app goes back to the customer.
  const formasPagamento = [
    { fp: 'Pagamento automático via PIX', valor: 44 },
    { fp: 'Dinheiro', valor: 6 },
  ];
  const feito = orderOf('rui', 50, { status: 'Finalizado', formasPagamento, pago: true });
  // Written directly, because this way of payment is one that the app reports and not the staff.
  server.platform.documents.set(`${PEDIDOS}/e`, feito);
  await server.remove('ana', `${PEDIDOS}/e`);
  // The order brings 50 and its deletion gives back the 44 paid in the app, so the 6 in cash stay:
  // -40 + 50 - 44 = -34.
  assert.equal(caixa('jantar').saldoFinal, -34);
  await fechar('jantar');
});

test('what comes and goes while no register is open is in the drawer when the next one opens', async () => {
  await abrir('dia0');
  await pedir('vaivem', { forma_pagamento: 'Dinheiro', pago: true });
  // Taken and given back while the same register is open, the 50 cancel out, and the first day
  // closes with its 100.
  await mudar('vaivem', { pago: false });
  // It is said to be paid every night, and given back every day. So every morning 50 are missing.
  for (let dia = 1; dia < 4; dia++) {
    await fechar(`dia${dia - 1}`);
    // No register is open here, so the 50 go to the one closed last and raise the cash that the
    // next opening is compared with.
    await mudar('vaivem', { pago: true });
    // On day 1 the last register holds 100 + 50 = 150 and the new one opens with 100, hence a
    // `diferenca` of -50. Giving the 50 back leaves 50. Day 2 opens with 50 and ends at 0, and day
    // 3 opens with 0 and ends at -50.
    await abrir(`dia${dia}`, 150 - dia * 50);
    await mudar('vaivem', { pago: false });
    assert.partialDeepStrictEqual(caixa(`dia${dia}`), { diferenca: -50, saldoFinalDinheiro: 100 - dia * 50 });
  }
  await fechar('dia3');
  await pedir('cedo', { forma_pagamento: 'Dinheiro', pago: true });
  // Day 3 was closed at -50 and the early order then added 50, so an opening with 0 matches
  // exactly and no `diferenca` is stored.
  await abrir('dia4', 0);
  // The first order was last marked as unpaid, so finishing it brings 50. The second had been
  // counted before this register opened and must not be counted again.
  for (const id of ['vaivem', 'cedo']) await mudar(id, { status: 'Finalizado' });
  assert.deepEqual([caixa('dia4').diferenca, caixa('dia4').saldoFinalDinheiro], [undefined, 50]);
  // Of this one nobody has said how, so it is in the drawer, and it becomes cheaper twice.
  await pedir('mudo', { pago: true });
  // The price falls from 50 to 20 and then to 10, so 30 and then 10 leave the drawer, each as an
  // entry of its own.
  for (const valor_total of [20, 10]) await mudar('mudo', { valor_total });
  assert.deepEqual(lancamentos('dia4'), ['pedido 50 Dinheiro', 'saida 10 Dinheiro', 'saida 30 Dinheiro']);
  await fechar('dia4');

  // Once it was closed, Ana said how it had been paid. She answers for that, and not whoever closes the bill.
  await mudar('mudo', { forma_pagamento: 'Pix' });
  await abrir('dia5');
  // Bia finishes the bill, yet the new register gets no entry, as the money was settled in the old
  // one under Ana's name.
  await server.update('bia', `${PEDIDOS}/mudo`, { status: 'Finalizado' });
  assert.deepEqual(lancamentos('dia5'), []);
  const ditos = server.platform.documents.find<Lancamento>(`${CAIXAS}/dia4/lancamentos`, { where: { valor: 10 } });
  // One of the three is the earlier reduction by 10. The other two come from the change to Pix,
  // which moves the remaining 10 from one way of payment to the other.
  assert.equal(ditos.length, 3);
  for (const { observacao } of ditos) assert.match(observacao, /lançado por Ana/);
  await fechar('dia5');

  // A coffee was paid while none was open, and the dinner since.
  await pedir('jantar', { forma_pagamento: 'Dinheiro', pago: true });
  await abrir('dia6');
  await mudar('jantar', { ...orderOf('rui', 80, { status: 'Confirmado' }), pago: false });
  await mudar('jantar', { pago: true, forma_pagamento: 'Dinheiro' });
  // The earlier 50 belong to the register that was closed before. Of the 80 now paid, this one may
  // show only the difference of 30.
  assert.equal(caixa('dia6').recebimentosDinheiro, 30);
  await fechar('dia6');
});

test('what nobody can have meant is refused in words, and a repeated write counts once', async () => {
  const fechado = 'Este caixa já foi fechado e não recebe mais lançamentos.';
  assert.equal(await abrir('x', 'cem'), 'Informe o saldo inicial do caixa.');
  const contado = await server.set('ana', `${CAIXAS}/x`, { status: 'fechado', saldoInicial: 50 });
  assert.equal(contado, 'Um caixa novo começa aberto.');
  const dois = ['noite', 'outro'].map((id) => `${CAIXAS}/${id}`);
  // Both openings arrive in one write, when no register is open yet. A check of stored registers
  // alone would let them through.
  assert.equal(await server.updateAll('ana', dois, { status: 'aberto', saldoInicial: 0 }), 'O caixa já está aberto.');
  assert.equal(await abrir('noite'), 'ok');
  // A client that got no answer sends the same opening again. It must hear "ok" and not that a
  // register is open, since the open one is its own.
  assert.equal(await abrir('noite'), 'ok');
  assert.equal(await abrir('outro'), 'O caixa já está aberto.');
  assert.partialDeepStrictEqual(caixa('noite').usuario, { uid: 'ana', nome: 'Ana' });
  // Set aside, it would make room for a second one.
  const aparte = await server.update('ana', `${CAIXAS}/noite`, { status: 'pausado' });
  assert.equal(aparte, 'Um caixa aberto só pode ser fechado.');
  for (const valor of [-5, '5']) {
    assert.equal(await lancar('l0', 'noite', 'sangria', valor), 'Informe o valor.');
  }
  assert.equal(await lancar('l0', 'noite', 'estorno', 5), 'Selecione o que deseja lançar.');
  // The first write counts. The same id with the same amount is a repeat, and 99 is answered with
  // "ok" but leaves the stored 30.1 as it is.
  for (const valor of [30.1, 30.1, 99]) assert.equal(await lancar('l1', 'noite', 'sangria', valor), 'ok');
  assert.equal(await lancar('nada', 'noite', 'sangria', 0), 'ok');
  await lancar('l2', 'noite', 'saida', 0.2);
  await lancar('l3', 'noite', 'acrescimo', 10);
  // Imitates an entry that the back end makes for an order. It names a way of payment, and its
  // text ends with a character that reverses the reading direction and 999 hard spaces, which
  // could distort or push away the signature.
  const falso = {
    tipo: 'saida',
    valor: 0,
    formaPagamento: 'Dinheiro',
    observacao: `Estorno: Pedido nº 1 - Rui\u202e${'\u00a0'.repeat(999)}`,
  };
  // The second write must not sign the text again.
  for (let i = 0; i < 2; i++) assert.equal(await server.set('ana', `${CAIXAS}/noite/lancamentos/falso`, falso), 'ok');
  const observacoes = ['l3', 'falso'].map(
    (id) => server.platform.documents.get<Lancamento>(`${CAIXAS}/noite/lancamentos/${id}`)!.observacao,
  );
  assert.deepEqual(observacoes, ['Feira (lançado por Ana)', 'Estorno: Pedido nº 1 - Rui (lançado por Ana)']);
  // He sells for cash, and the day would say that it went out for gas.
  const gil = { uid: 'gil', nome: 'Gil', empresa: true, tipo: 'Atendimento' };
  // Gil has no permission for expenses, so his name is added to the description. Ana manages the
  // place, and hers stays as she wrote it.
  server.platform.documents.set('locais/centro/usuarios/gil', { ...gil, permissoes: { menu: [], pedidos: [] } });
  const despesa = { descricao: 'Gás', valor: 50, status: 'PAGO', dataVencimento: new Date() };
  for (const [quem, descricao] of Object.entries({ gil: 'Gás (lançado por Gil)', ana: 'Gás' })) {
    const caminho = `locais/centro/despesas/${quem}`;
    assert.equal(await server.set(quem, caminho, despesa), 'ok');
    assert.equal(server.platform.documents.get<Despesa>(caminho)!.descricao, descricao);
  }
  // Nobody makes what is missing in the drawer look right.
  const outro = { saldoInicial: 50, tipo: 'acrescimo', valor: 50 };
  // Neither the opening balance of a register nor the kind and amount of an entry can be changed
  // once stored. The answer is not checked here, only that the lists and sums below are
  // unaffected.
  for (const no of ['noite', 'noite/lancamentos/l1']) await server.update('ana', `${CAIXAS}/${no}`, outro);
  assert.deepEqual(lancamentos('noite'), ['acrescimo 10', 'saida 0', 'saida 0.2', 'sangria 0', 'sangria 30.1']);
  // 100 - 30.1 - 0.2 + 10 = 79.7, exact because the sums are kept in cents. The entries of 0
  // change nothing.
  assert.equal(caixa('noite').saldoFinalDinheiro, 79.7);
  assert.equal(await server.remove('ana', `${CAIXAS}/noite/lancamentos/l1`), 'PERMISSION_DENIED');
  await fechar('noite');
  assert.equal(await lancar('l4', 'noite', 'sangria', 5), fechado);
  // A repeat of an entry that was stored in time is still accepted after closing, while the new
  // one above is refused.
  assert.equal(await lancar('l1', 'noite', 'sangria', 30.1), 'ok');
  assert.equal(await server.update('ana', `${CAIXAS}/noite`, { status: 'aberto' }), 'Este caixa já foi fechado.');
});

test('a debt is received by the register that is open when the customer pays, and only the staff says so', async () => {
  const antigo = orderOf('rui', 50, { forma_pagamento: 'A prazo', status: 'Finalizado' });
  server.platform.documents.set(`${PEDIDOS}/antigo`, antigo);
  await abrir('sexta');
  await pedir('fiado', { forma_pagamento: 'A prazo', status: 'Finalizado' });
  await fechar('sexta');
  // A sale on credit is shown under `recebimentosPrazo` but brings no money, so the balance stays
  // at the opening 100.
  assert.partialDeepStrictEqual(caixa('sexta'), { recebimentosPrazo: 50, saldoFinal: 100 });
  await abrir('sabado');
  // Naming Pix without saying that the debt is paid does not settle how it comes in: the payment
  // in the second write is entered as cash.
  for (const mudanca of [{ fpDaDivida: 'Pix' }, { pago: true }]) assert.equal(await mudar('antigo', mudanca), 'ok');
  // Sent twice, the payment of this debt may give only one entry.
  for (let i = 0; i < 2; i++) assert.equal(await mudar('fiado', { pago: true, fpDaDivida: 'Dinheiro' }), 'ok');
  assert.deepEqual(lancamentos('sabado').toSorted(), ['pedido 50 Dinheiro', 'pedido 50 Dinheiro']);
  assert.partialDeepStrictEqual(caixa('sabado'), { saldoFinalDinheiro: 200, saldoFinal: 200 });
  // The debt was made under the register of the day before, and paying it leaves no trace in this
  // total.
  assert.equal(caixa('sabado').recebimentosPrazo, undefined);
  const rascunho = orderOf('rui', 30, { forma_pagamento: 'Dinheiro' });
  assert.equal(await server.set('rui', `${PEDIDOS}/r`, rascunho), 'ok');
  await server.update('rui', `${PEDIDOS}/r`, { pago: true });
  assert.equal(caixa('sabado').saldoFinal, 200);
  // A customer who marks his own draft as paid ties it to no register and moves no sum.
  assert.equal(ler('r').caixaFinanceiroId, undefined);
  // Nor does he take out of the drawer what he has paid there.
  const pago = orderOf('rui', 50, { forma_pagamento: 'Dinheiro', status: 'Novo', pago: true });
  server.platform.documents.set(`${PEDIDOS}/balcao`, pago);
  server.platform.documents.set('locais/centro/usuarios/rui', { uid: 'rui', tipo: 'Cliente' });
  const { produtos, valor_total } = orderOf('rui', 10);
  for (const mudanca of [{ status: 'Cancelado' }, { produtos, valor_total }, { forma_pagamento: 'Pix' }]) {
    // With PERMISSION_DENIED the access rules would have stopped the write, and the test would say
    // nothing about how the order itself is guarded.
    assert.notEqual(await server.update('rui', `${PEDIDOS}/balcao`, mudanca), 'PERMISSION_DENIED');
  }
  assert.partialDeepStrictEqual(ler('balcao'), { status: 'Novo', valor_total: 50, forma_pagamento: 'Dinheiro' });
  await server.remove('ana', `${PEDIDOS}/balcao`);
  // With its order goes a debt, and the register tells it.
  await pedir('perdoado', { forma_pagamento: 'A prazo', status: 'Finalizado' });
  await server.remove('ana', `${PEDIDOS}/perdoado`);
  assert.ok(lancamentos('sabado').includes('saida 50 A prazo'));
  // Of a part of it nobody has said how it came in, and whoever counts the drawer finds it there.
  await pedir('em-parte', { formasPagamento: [{ fp: 'Pix', valor: 1 }] });
  // Of 50 only 1 was named, as Pix. Marking the order as paid adds a last part of 49, which does
  // not go into `recebimentosOutro`.
  assert.equal(await mudar('em-parte', { pago: true }), 'ok');
  assert.deepEqual(
    [ler('em-parte').formasPagamento!.at(-1)!.valor, caixa('sabado').recebimentosOutro],
    [49, undefined],
  );
  // Nobody says later that more has come.
  const aMais = [
    { fp: 'Pix', valor: 50 },
    { fp: 'Dinheiro', valor: 49 },
  ];
  // The parts would add up to 99 for an order of 50.
  assert.match(await mudar('em-parte', { formasPagamento: aMais }), /soma dos valores/);
  await fechar('sabado');
});

test('a business that keeps a register finishes orders and takes cash for debts while it is open', async () => {
  const pronto = orderOf('rui', 50, { status: 'Confirmado', forma_pagamento: 'Dinheiro' });
  const devido = orderOf('rui', 50, { status: 'Finalizado', forma_pagamento: 'A prazo' });
  server.platform.documents.set(`${PEDIDOS}/pronto`, pronto);
  for (const id of ['devido', 'transferido']) server.platform.documents.set(`${PEDIDOS}/${id}`, devido);
  // Tries a finished order and a debt paid in cash, one after the other. It runs once with the
  // register closed and once with it open, so the first run must leave both orders untouched.
  const receber = async () => [
    await mudar('pronto', { status: 'Finalizado', pago: true }),
    await mudar('devido', { pago: true, fpDaDivida: 'Dinheiro' }),
  ];
  assert.deepEqual(await receber(), ['O caixa está fechado.', 'O caixa está fechado.']);
  // The bank knows no opening hours, and the next register shows what has come.
  assert.equal(await mudar('transferido', { pago: true, fpDaDivida: 'Pix' }), 'ok');
  await abrir('segunda', 0);
  assert.deepEqual(await receber(), ['ok', 'ok']);
  // Cash comes from the two orders, 50 each. The 50 by Pix were paid before this register was
  // opened and still belong to it.
  assert.partialDeepStrictEqual(caixa('segunda'), { recebimentosDinheiro: 100, recebimentosPix: 50 });
  await pedir('mesa', { forma_pagamento: 'Dinheiro', pago: true });
  await fechar('segunda');
  // The last delivery comes back later, and nobody closes anything but the shift.
  server.platform.documents.set(`${PEDIDOS}/ultimo`, pronto);
  await mudar('mesa', { pago: false });
  // Written without a user, so the refusal that staff get while the register is closed does not
  // apply.
  for (const id of ['ultimo', 'mesa']) server.platform.documents.update(`${PEDIDOS}/${id}`, { status: 'Finalizado' });
  // The register was closed with 150 in cash. The table's 50 were given back and taken again,
  // which changes nothing, and the last delivery adds 50. `depoisDeFechado` holds this change
  // since the closing.
  assert.partialDeepStrictEqual(caixa('segunda'), { saldoFinalDinheiro: 200, depoisDeFechado: 50 });
  await abrir('terca', 0);
  assert.deepEqual(lancamentos('terca'), []);
  await fechar('terca');
});

test('money that nobody has said to have taken, and that of a deleted order, has names in the register', async () => {
  await abrir('quarta');
  await pedir('conta', { forma_pagamento: 'Pix', pago: true });
  // The bill grows from 50 to 80 and is no longer marked as paid, so on finishing only the
  // additional 30 are unconfirmed.
  await mudar('conta', { ...orderOf('rui', 80, { status: 'Confirmado' }), pago: false });
  await pedir('esquecido', { forma_pagamento: 'Pix' });
  // What Ana has given back she has not received, and its customer owes it.
  await pedir('devido-agora', { forma_pagamento: 'Dinheiro', pago: true });
  await mudar('devido-agora', { forma_pagamento: 'A prazo', pago: false });
  for (const id of ['conta', 'esquecido', 'devido-agora']) {
    server.platform.documents.update(`${PEDIDOS}/${id}`, { status: 'Finalizado' });
  }
  await pedir('feito', { forma_pagamento: 'Pix', status: 'Finalizado' });
  for (const id of ['esquecido', 'feito']) assert.equal(await server.remove('ana', `${PEDIDOS}/${id}`), 'ok');
  // Cuts off everything up to the customer's name, where the order number stands, and keeps the
  // amount and the words on who received, served or entered it.
  const textos = server.platform.documents
    .find<Lancamento>(`${CAIXAS}/quarta/lancamentos`)
    .map(({ observacao, valor }) => `${valor}${observacao.replace(/.* - rui/, '')}`);
  assert.deepEqual(textos.toSorted(), [
    '30, recebimento de R$ 30,00 não confirmado (atendido por Ana)',
    '50',
    '50 (lançado por Ana)',
    '50, recebido por Ana',
    '50, recebimento não confirmado (atendido por Ana)',
  ]);
  await fechar('quarta');
});

test('after an evening in which the server was killed, the register holds what the orders add up to', async () => {
  const { dataDir, port } = server.config;
  await abrir('evento');
  const formas = ['Dinheiro', 'Pix', 'Maquininha de cartão', 'Pagamento online no celular', 'A prazo'];
  // Sixty orders with uneven prices, from 10.10 to 31.93, worked out in whole cents before
  // dividing. Every sixth is split: the first into 3.33 in cash and 6.77 by Pix. The others take
  // the five ways of payment in turn, and only those paid online start as paid.
  const noite = Array.from({ length: 60 }, (_, i) => {
    const valor_total = (1010 + i * 37) / 100;
    const fp = formas[i % 5];
    const dividir = i % 6 === 0;
    const formasPagamento = dividir && [
      { fp: 'Dinheiro', valor: 3.33 },
      { fp: 'Pix', valor: (1010 + i * 37 - 333) / 100 },
    ];
    const pagamento = { forma_pagamento: dividir ? null : fp, formasPagamento: formasPagamento || null };
    return { id: `n${i}`, valor_total, ...pagamento, pago: !dividir && fp === formas[3] };
  });
  // Some were paid in the app, which the staff could not say.
  for (const { id, ...pedido } of noite) {
    server.platform.documents.set(`${PEDIDOS}/${id}`, orderOf('rui', 50, { status: 'Confirmado', ...pedido }));
  }
  // Its 50 in cash are counted now and given back after the restart, so they must be missing from
  // the final sums.
  await pedir('desistiu', { forma_pagamento: 'Dinheiro', pago: true });
  const token = server.customToken('ana');
  // The server processes below use the same port and data directory, so this one has to let go of
  // them first.
  await server.platform.stop();

  const app = initializeApp({ projectId: 'local', apiKey: 'none' }, 'evento');
  const session = getAuth(app);
  connectAuthEmulator(session, server.url, { disableWarnings: true });
  const db = lite.initializeFirestore(app, { host: `127.0.0.1:${port}`, ssl: false });
  lite.setLogLevel('silent');
  let feitos = 0;
  const levar = (id: string, status: string) => lite.updateDoc(lite.doc(db, `${PEDIDOS}/${id}`), { status });
  const finalizar = async ({ id }: { id: string }) => {
    await levar(id, 'Finalizado');
    // Kills the server once 20 answers have arrived, while others are still on their way. The
    // counter runs on during the second round, so it does not reach 20 again. `processo` is read
    // at the moment of the call and thus means the server then running.
    if (++feitos === 20) processo.kill('SIGKILL');
  };
  let processo = await startServer(port, dataDir);
  try {
    await signInWithCustomToken(session, token);
    // `allSettled` because requests cut off by the kill may fail. The second round uses `all`, as
    // there each one has to succeed.
    await Promise.allSettled(noite.map(finalizar));
    processo = await startServer(port, dataDir);
    // Nobody knows which answers were lost, so everything is done once more.
    await Promise.all(noite.map(finalizar));
    await levar('desistiu', 'Cancelado');
  } finally {
    processo.kill('SIGKILL');
    // Waits until the process is gone, since the platform started next takes over its port and
    // data.
    await once(processo, 'exit');
  }
  // Assigned to the shared variable, so that `after` stops this platform and not the one stopped
  // above.
  server = await TestPlatform.start({ dataDir, port });

  // Works out the expected totals in cents from the stored orders alone, independently of the
  // register. A split order counts part by part, any other with its whole value under its one way
  // of payment.
  const soma: Record<string, number> = {};
  for (const { forma_pagamento: fp, formasPagamento, valor_total, status } of noite.map(({ id }) => ler(id))) {
    assert.equal(status, 'Finalizado');
    for (const parte of formasPagamento ?? [{ fp: fp!, valor: valor_total }]) {
      soma[parte.fp] = (soma[parte.fp] ?? 0) + Math.round(parte.valor * 100);
    }
  }
  const total = caixa('evento');
  const { recebimentosDinheiro, recebimentosPix, recebimentosMaquininha, recebimentosOnline, recebimentosPrazo } =
    total;
  assert.deepEqual(
    [recebimentosDinheiro, recebimentosPix, recebimentosMaquininha, recebimentosOnline, recebimentosPrazo],
    formas.map((fp) => soma[fp]! / 100),
  );
  // 10000 are the 100 of the opening balance in cents. An order counted twice or lost in the kill
  // would show here or in the totals above.
  assert.equal(total.saldoFinalDinheiro, (10000 + soma['Dinheiro']!) / 100);
});
