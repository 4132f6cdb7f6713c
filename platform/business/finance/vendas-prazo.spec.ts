/*
 * Follows sales on credit from the order to the customer's debt: what is owed and until when,
 * under which name, and who answers for it. The tests change orders and customer records as
 * different people and then read the debts that the platform has stored. They share one server,
 * its clock and its documents, and run in order: the third relies on what Rui still owes from the
 * second, and the last on Bia, whom the third adds.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { diaEm, momentoDe } from '../../../app/core/time/fuso';
import type { ClientePrazo, VendaPrazo } from '../../../app/finance/venda-prazo';
import { orderOf, startKitchen } from '../../test/orders';
import type { TestPlatform } from '../../test/test-platform';
import type { Data } from '../frame/plain-values';

const LOCAL = 'locais/centro';
const RUI = `${LOCAL}/clientes_prazo/rui`;

let server: TestPlatform;

before(async () => {
  // Each order is due five days after its sale, until the second test changes this to bills.
  const config = { vendaPrazo: true, configPrazo: 'cobrarPorPedido', qntDiasCobrarPedido: 5 };
  server = await startKitchen({ nome: 'Cantina', timezone: 'America/Sao_Paulo', config });
  server.platform.documents.set(`${LOCAL}/usuarios/rui`, { uid: 'rui', nome: 'Rui Lima', tipo: 'Cliente' });
});
after(() => server.stop());

const cliente = () => server.platform.documents.get<ClientePrazo>(RUI)!;
const venda = (id: string) => server.platform.documents.get<VendaPrazo>(`${RUI}/vendas_prazo/${id}`);
/**
 * Gives back the server's answer, which is ok or the text of a refusal. Some callers ignore it and
 * look at the debt instead.
 */
const mudar = (id: string, mudanca: object, uid = 'ana') =>
  server.update(uid, `${LOCAL}/pedidos/${id}`, { ...mudanca });

function passar(momento: Date): void {
  // The clock goes first, so that the jobs run at the new time and find what has become overdue.
  server.platform.clock.set(momento);
  server.platform.timetable.runAll();
}

test('an order on credit is owed until the staff collects it, and overdue after its last day', async () => {
  passar(momentoDe('2027-03-01', '20:00'));
  for (const [id, reais] of Object.entries({ a: 30, b: 10, c: 50, d: 20 })) {
    const pedido = orderOf('rui', reais, { status: 'Confirmado', forma_pagamento: 'A prazo' });
    assert.equal(await server.set('ana', `${LOCAL}/pedidos/${id}`, pedido), 'ok');
    await mudar(id, { status: 'Finalizado' });
  }
  // All four are owed: 30 + 10 + 50 + 20 = 110. Without the 50 of the deleted order c, 60 remain.
  assert.partialDeepStrictEqual(cliente(), { nome: 'Rui Lima', valorPendenteTotal: 110, situacao: 'Regular' });
  assert.equal(await server.remove('ana', `${LOCAL}/pedidos/c`), 'ok');
  assert.equal(venda('c'), undefined);
  // Who says himself that he has paid still owes it.
  await mudar('a', { pago: true }, 'rui');
  assert.equal(cliente().valorPendenteTotal, 60);

  // Five days after 1 March is 6 March, and that day counts to its end: late in the evening the
  // debt is still pending.
  passar(momentoDe('2027-03-06', '23:30'));
  assert.equal(venda('a')!.status, 'Pendente');
  await mudar('d', { pago: true });
  assert.partialDeepStrictEqual(venda('d'), { status: 'Pago', faturado: true, quemRecebeu: ['Ana'] });
  passar(momentoDe('2027-03-08', '09:00'));
  assert.equal(venda('a')!.status, 'Vencido');
  // With d paid, 30 + 10 = 40 are left.
  assert.partialDeepStrictEqual(cliente(), { valorPendenteTotal: 40, situacao: 'Inadimplente' });

  // The second payment of b must change nothing, or the sum would fall below zero.
  for (const id of ['a', 'b', 'b']) assert.equal(await mudar(id, { pago: true }), 'ok');
  assert.partialDeepStrictEqual(cliente(), { valorPendenteTotal: 0, situacao: 'Regular' });
  assert.equal(venda('a')!.valorPedido, 30);
});

test('all that stands on one bill is due on one day, whatever day the customer chooses for the next', async () => {
  const { documents } = server.platform;
  passar(momentoDe('2027-05-02', '20:00'));
  const porConta = { configPrazo: 'diaFaturamento', diaFechamento: 20, diaFaturamentoPrazo: 25 };
  documents.update(LOCAL, { config: { vendaPrazo: true, ...porConta } });
  const vender = async (id: string) => {
    const pedido = orderOf('rui', 10, { status: 'Finalizado', forma_pagamento: 'A prazo' });
    assert.equal(await server.set('ana', `${LOCAL}/pedidos/${id}`, pedido), 'ok');
    return venda(id)!.dataVencimento;
  };
  // The first sale is finished before the customer's day changes, because the elements are worked
  // out in order. Only the first one is kept.
  const [primeira] = [await vender('e'), documents.update(RUI, { diaFaturamento: 5 })];
  // By the new day alone, this sale would be due on 5 June. It stands on the bill that closes on
  // 20 May, so it keeps the date of the first one.
  assert.deepEqual(await vender('f'), primeira);
  passar(momentoDe('2027-05-21', '20:00'));
  // Sold a day after the closing, it goes on the bill of 20 June, and the customer's day 5 next
  // comes in July.
  assert.equal(diaEm((await vender('g'))!), '2027-07-05');
});

test('whoever buys on credit owes under the name by which the business knows him', async () => {
  const registro = `${LOCAL}/usuarios/rui`;
  const fulano = { nome: 'Fulano', celular: '(11) 97777-0000' };
  assert.match(await server.update('rui', registro, fulano), /fale com a equipe/);
  assert.equal(await server.update('rui', registro, { celular: '(41) 98888-0000' }), 'ok', 'He had told none.');
  // Now that a number is known, he cannot replace it himself while he owes.
  assert.match(await server.update('rui', registro, { celular: fulano.celular }), /fale com a equipe/);
  const { documents } = server.platform;
  const permissoes = { menu: [], pedidos: ['Cadastrar'] };
  documents.set(`${LOCAL}/usuarios/leo`, { uid: 'leo', empresa: true, tipo: 'Garçom', permissoes });
  // Who takes his order changes what the order says of him.
  assert.equal(await server.update('leo', registro, { ...fulano, cpf: '1' }), 'ok');
  // The request was accepted, yet only the cpf was taken over: name and number stay as they were.
  assert.partialDeepStrictEqual(documents.get(registro), { nome: 'Rui Lima', celular: '(41) 98888-0000', cpf: '1' });
  // Deleting his record and starting another one as Fulano does not help him either: the next sale
  // still goes to Rui Lima.
  assert.equal(await server.remove('rui', registro), 'ok');
  assert.equal(await server.set('rui', registro, { tipo: 'Cliente', ...fulano }), 'ok');
  const pedido = orderOf('rui', 10, { status: 'Finalizado', forma_pagamento: 'A prazo' });
  assert.equal(await server.set('ana', `${LOCAL}/pedidos/h`, pedido), 'ok');
  assert.equal(cliente().nome, 'Rui Lima');

  // Nor does anybody begin under another one.
  const eva = { nome: 'Eva Reis', celular: '(41) 98888-1111' };
  const daEva = `${LOCAL}/usuarios/eva`;
  documents.set(daEva, { uid: 'eva', tipo: 'Cliente', ...eva });
  // Ana gives the permission and names Leo for it, but her own name is stored. Leo's attempt
  // afterwards does not change that.
  for (const [quem, permissao] of Object.entries({ ana: { permiteVendaPrazo: true }, leo: {} })) {
    assert.equal(await server.update(quem, daEva, { ...permissao, quemLiberouPrazo: 'Leo' }), 'ok');
    assert.equal(documents.get(daEva)!['quemLiberouPrazo'], 'Ana');
  }
  // Whoever renames her answers for that, too.
  documents.set(`${LOCAL}/usuarios/bia`, { ...documents.get(`${LOCAL}/usuarios/ana`), uid: 'bia', nome: 'Bia' });
  // Bia changes the name and changes it back. She is expected once in the list at the end, not
  // twice.
  for (const nome of ['Carla Dias', 'Eva Reis']) assert.equal(await server.update('bia', daEva, { nome }), 'ok');
  // The order carries her uid with somebody else's name and number. The debt must still be entered
  // under her own.
  const fiado = orderOf('eva', 10, { forma_pagamento: 'A prazo', cliente: { uid: 'eva', ...fulano } });
  assert.equal(await server.set('eva', `${LOCAL}/pedidos/i`, fiado), 'ok');
  assert.equal(await server.update('eva', `${LOCAL}/pedidos/i`, { status: 'Novo' }), 'ok');
  // From here on her record is gone, so the right name can no longer be read from it when the
  // staff finishes the order.
  assert.equal(await server.remove('eva', daEva), 'ok');
  assert.match(await mudar('i', { cliente: { uid: 'eva', ...fulano } }, 'eva'), /outra forma de pagamento/);
  for (const status of ['Confirmado', 'Finalizado']) assert.equal(await mudar('i', { status }), 'ok');
  assert.partialDeepStrictEqual(documents.get(`${LOCAL}/clientes_prazo/eva`), eva);
  assert.equal(documents.get(`${LOCAL}/clientes_prazo/eva/vendas_prazo/i`)!['quemLiberouPrazo'], 'Ana, Bia');
});

test('whoever sells to somebody on credit is named with the sale, and the first one with all that others sell him', async () => {
  const { documents } = server.platform;
  const registro = `${LOCAL}/usuarios/ivo`;
  documents.set(registro, { uid: 'ivo', nome: 'Ivo', tipo: 'Cliente' });
  const permissoes = { menu: [], pedidos: ['Cadastrar', 'Finalizar'] };
  documents.set(`${LOCAL}/usuarios/leo`, { uid: 'leo', nome: 'Leo', empresa: true, tipo: 'Garçom', permissoes });
  // Ana opens the order as a cash sale, then the given person turns it into one on credit and
  // claims that Eva sold it. The result holds the answer, who is named as seller and who let him
  // buy on credit.
  const vender = async (quem: string, id: string, fechar: Data = {}) => {
    const caminho = `${LOCAL}/pedidos/${id}`;
    await server.set('ana', caminho, orderOf('ivo', 10, { status: 'Em andamento', forma_pagamento: 'Dinheiro' }));
    const resposta = await server.update(quem, caminho, {
      forma_pagamento: 'A prazo',
      quemVendeuAPrazo: ['Eva'],
      ...fechar,
    });
    // What is open by then, the end of a shift closes.
    documents.update(caminho, { status: 'Finalizado' });
    const venda = documents.get<VendaPrazo>(`${LOCAL}/clientes_prazo/ivo/vendas_prazo/${id}`);
    return [resposta, venda?.quemVendeu, venda?.quemLiberouPrazo];
  };
  // Nobody has let Ivo buy on credit yet, and Leo cannot be the first. The order stays a cash
  // sale.
  assert.match(String(await vender('leo', 'p')), /não pode comprar a prazo/);
  // Ana's sale is itself the permission: from then on her name stands with what others sell him,
  // as with Leo's sale below.
  assert.deepEqual(await vender('ana', 'q'), ['ok', ['Ana'], 'Ana']);
  assert.deepEqual(await vender('leo', 'r', { status: 'Finalizado' }), ['ok', ['Leo'], 'Ana']);
  // What another customer was to owe, he is made to owe by somebody else.
  const doRui = orderOf('rui', 10, { status: 'Em andamento', forma_pagamento: 'A prazo' });
  assert.equal(await server.set('bia', `${LOCAL}/pedidos/t`, doRui), 'ok');
  // Bia sold it to Rui, but it is Leo who puts it on Ivo's account, so Leo is named as the seller.
  assert.equal(await mudar('t', { cliente: { uid: 'ivo', nome: 'Ivo' }, status: 'Finalizado' }, 'leo'), 'ok');
  assert.deepEqual(documents.get<VendaPrazo>(`${LOCAL}/clientes_prazo/ivo/vendas_prazo/t`)!.quemVendeu, ['Leo']);
  assert.equal(documents.get(registro)!['quemLiberouPrazo'], 'Ana');
  assert.equal(await server.update('bia', registro, { nome: 'Ugo' }), 'ok');
  assert.equal(documents.get(registro)!['quemLiberouPrazo'], 'Ana, Bia');
  // What he still owes does not speak for him once somebody has said no.
  for (const permiteVendaPrazo of [false, null]) {
    assert.equal(await server.update('bia', registro, { permiteVendaPrazo }), 'ok');
  }
  assert.match(String(await vender('leo', 's')), /não pode comprar a prazo/);
});
