/*
 * Tests which actions on orders, registers, customers and staff are refused until the shop's
 * password has been typed, and how long typing it helps. Requests go to a test server as 'ana' of
 * the staff or 'rui' the customer, and give 'ok' or the text of the refusal. The first two tests
 * use the password created at the start, which the second removes at its end; the third creates
 * and removes its own for each case. The order of the tests therefore matters. Time passes only
 * where a test moves the platform's clock.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { lineOf, startKitchen, storeOrder } from '../../test/orders';
import type { TestPlatform } from '../../test/test-platform';
import type { Data } from '../frame/plain-values';

const SENHA = { localId: 'centro', senha: 'abre-te' };
const RECUSA = 'Para fazer isso, informe a senha master.';

let server: TestPlatform;

before(async () => {
  server = await startKitchen();
  const opcoes = ['excluirPedido', 'excluirProdutoPedido', 'alterarFormaPagamentoPedido'];
  const foraDosPedidos = ['excluirCliente', 'cadastrarEquipe', 'abrirFecharCaixa'];
  const criar = { ...SENHA, opcoes: [...opcoes, ...foraDosPedidos] };
  await server.call('POST', '/api/senha-adm/criar', criar, 'ana');
});

after(() => server.stop());

/**
 * Only one shop is used, so a password has to go before the next test sets one that guards other
 * actions.
 */
const removerSenha = () =>
  server.call('POST', '/api/senha-adm/remover', { localId: 'centro', senhaAtual: SENHA.senha }, 'ana');

const guardar = (dados?: Data) => storeOrder(server, dados);

const emDinheiro = { forma_pagamento: 'Dinheiro' };
const emPix = { forma_pagamento: 'Pix' };
const menos = { produtos: [lineOf(1)], valor_total: 10 };
/**
 * Without a status an order at a table is like a draft; taking it off the table or lessening it
 * must still ask for the password.
 */
const semStatusNaMesa = { ...emDinheiro, tipo: 'Consumir', status: null, cliente_solicitou: false };

/**
 * The quantity stays at three and only the time in ps differs. That alone counts as taking away
 * the dish that was there and entering another.
 */
const pratoDas = (hora: number) => ({ produtos: [lineOf(3, { ps: [new Date(hora)] })] });

const queijo = { id: 'queijo', nome: 'Queijo', preco: '60,00', on: true, medida: 'Kilograma' };
function pesar(peso: number): Data {
  // At 60 a kilogram, 1 kg comes to 60 and 0.4 kg to 24. With qnt null, the weight is what shows
  // that something was taken off.
  const valor = peso * 60;
  return { produtos: [lineOf(1, { produto: { ...queijo, preco: 60 }, qnt: null, peso, valor })], valor_total: valor };
}

test('what needs no password goes without it', async () => {
  // Ten have been paid by Pix already. Paying the rest in cash is not a change of what was said
  // before, although forma_pagamento differs.
  const restoDaConta = { ...emPix, partesPagas: [{ fp: 'Pix', valor: 10 }] };
  const casos: [oQue: string, quem: string, guardado: Data, mudanca: Data][] = [
    ['more of a dish', 'ana', emDinheiro, { produtos: [lineOf(4)], valor_total: 40 }],
    ['what is left of a bill', 'ana', restoDaConta, { ...emDinheiro, status: 'Finalizado', pago: true }],
    ['what a customer does with his own order', 'rui', { ...emDinheiro, status: 'Novo' }, emPix],
  ];
  for (const [oQue, quem, guardado, mudanca] of casos) {
    assert.equal(await server.update(quem, guardar(guardado), mudanca), 'ok', oQue);
  }
});

test('what the business guards with its password, nobody does without it', async () => {
  const { clock, documents } = server.platform;
  documents.set('locais/centro/produtos/queijo', queijo);
  documents.set('locais/centro/usuarios/k1', { id: 'k1', nome: 'Nina', tipo: 'Cliente' });
  documents.set('locais/centro/caixas_financeiro/c', { status: 'aberto', dataHora: clock.now() });
  // Nearly all of the bill would be paid anew, in whatever way.
  const quaseDeGraca = { ...emDinheiro, pago: true, descontoEquipe: 29, valor_total: 1 };
  const deGraca = { ...emDinheiro, caixaFinanceiroId: 'c', descontoEquipe: 30, valor_total: 0 };
  const nosPedidos: [oQue: string, guardado: Data, mudanca: Data | 'excluir'][] = [
    ['less of a dish', {}, menos],
    ['a dish that is made again', pratoDas(1), pratoDas(2)],
    ['less by weight', pesar(1), pesar(0.4)],
    ['a line called off', {}, { produtos: [lineOf(3, { statusProduto: 'Cancelado' })] }],
    ['another way to pay', emDinheiro, emPix],
    ['another way at a table', { ...emDinheiro, tipo: 'Consumir' }, emPix],
    ['several ways for one', emDinheiro, { formasPagamento: [{ fp: 'Pix', valor: 10 }] }],
    ['a discount taken back after the payment', quaseDeGraca, { valor_total: 30 }],
    ['the same when all had gone back', deGraca, { valor_total: 30 }],
    ['an order without a status taken off its table', semStatusNaMesa, { tipo: 'Levar' }],
    ['less of what stands on a table without a status', semStatusNaMesa, menos],
    ['a deletion', {}, 'excluir'],
    // Here nobody eats at tables, where other rules would hold.
    ['a deletion of what is said to be on a table', { tipo: 'Consumir' }, 'excluir'],
  ];
  // The orders are stored here, once, and every attempt below uses the same ones. The refused
  // rounds must leave them untouched, or the last round would not find what it is to change.
  const pedidos = nosPedidos.map(([oQue, guardado, mudanca]) => {
    const caminho = guardar(guardado);
    const fazer = () =>
      mudanca === 'excluir' ? server.remove('ana', caminho) : server.update('ana', caminho, mudanca);
    return [oQue, fazer] as const;
  });
  // Gives 'ok' or the message of the refusal, as the document calls do, so that all the actions
  // can be compared in one loop.
  const contratar = async () => {
    const usuario = { uid: 'ana', nome: 'Zeca', email: 'zeca@cantina.com', tipo: 'Garçom' };
    const corpo = { local: 'centro', senha: 'segredo1', usuario };
    const { status, answer } = await server.call('POST', '/api/usuarios', corpo, 'ana');
    return status === 200 ? 'ok' : answer['msg'];
  };
  const sangria = { tipo: 'sangria', valor: 50, observacao: 'Cofre' };
  // The sequence counts in the round that succeeds: money is taken out of register c while it is
  // open, and only then is it closed.
  const acoes = [
    ...pedidos,
    ['money out of a register', () => server.set('ana', 'locais/centro/caixas_financeiro/c/lancamentos/s', sangria)],
    ['a closed register', () => server.update('ana', 'locais/centro/caixas_financeiro/c', { status: 'fechado' })],
    ['a customer deleted', () => server.remove('ana', 'locais/centro/usuarios/k1')],
    ['a new member', contratar],
  ] as const;
  const esperar = (minutos: number) => clock.set(new Date(clock.now().getTime() + minutos * 60_000));
  const digitar = () => server.call('POST', '/api/senha-adm/confirmar', SENHA, 'ana');
  const tentar = async (resposta: string) => {
    for (const [oQue, fazer] of acoes) assert.equal(await fazer(), resposta, oQue);
  };

  await tentar(RECUSA);
  await digitar();
  // Two hours after it was typed, the password no longer helps with any of the actions. Typed
  // again, it lets all of them through at once.
  esperar(2 * 60);
  await tentar(RECUSA);
  await digitar();
  await tentar('ok');
  // Who had it typed for one thing does not go on for an hour.
  esperar(10);
  // A new order is needed, since the earlier ones have been changed or deleted.
  assert.equal(await server.remove('ana', guardar()), RECUSA);
  // Nor does a cashier at whose counter it was typed to open the register.
  await server.call('POST', '/api/senha-adm/confirmar', { ...SENHA, acoes: ['abrirFecharCaixa'] }, 'ana');
  esperar(50);
  const outra = { ...sangria, observacao: 'Troco' };
  // Register c was closed above, so the withdrawal needs another that is open.
  documents.set('locais/centro/caixas_financeiro/d', { status: 'aberto', dataHora: clock.now() });
  assert.equal(await server.set('ana', 'locais/centro/caixas_financeiro/d/lancamentos/s', outra), 'ok');
  assert.equal(await server.remove('ana', guardar()), RECUSA);
  await removerSenha();
});

test('an order keeps the guard against its deletion when it changes its place, or is called off at a table', async () => {
  // With tables in use, orders at a table and other orders have separate guards; without this, any
  // deletion would fall under excluirPedido.
  server.platform.documents.update('locais/centro', { config: { consumir: true } });
  // Each case names the one action that is guarded, the type of order that it covers and the type
  // that it leaves free.
  const casos: [guardada: string, tipo: string, outro: string][] = [
    ['excluirPedido', 'Levar', 'Consumir'],
    ['excluirPedidoConsumo', 'Consumir', 'Levar'],
  ];
  for (const [guardada, tipo, outro] of casos) {
    await server.call('POST', '/api/senha-adm/criar', { ...SENHA, opcoes: [guardada] }, 'ana');
    // Makes the given changes one after the other, each of which must succeed, and then tries to
    // delete the order.
    const excluir = async (de: string, ...mudancas: Data[]) => {
      const caminho = guardar({ tipo: de, cliente_solicitou: false });
      for (const mudanca of mudancas) assert.equal(await server.update('ana', caminho, mudanca), 'ok');
      return server.remove('ana', caminho);
    };
    assert.equal(await excluir(outro), 'ok');
    assert.equal(await excluir(tipo), RECUSA);
    // Moving the order sets mudouDeMesa, and the attempt to write false is overruled by the stored
    // value. Otherwise two free updates would be enough to delete a guarded order.
    assert.equal(await excluir(tipo, { tipo: outro }, { mudouDeMesa: false }), RECUSA);
    // No screen shows a table that was called off, while other orders stay in sight. What was eaten there stays guarded.
    const cancelar = (de: string, para = de) =>
      server.update('ana', guardar({ tipo: de }), { status: 'Cancelado', tipo: para });
    assert.deepEqual(
      [await cancelar('Levar'), await cancelar('Consumir'), await cancelar('Levar', 'Consumir')],
      ['ok', tipo === 'Consumir' ? RECUSA : 'ok', RECUSA],
    );
    // Leaving the table in the very update that cancels the order does not help either, whichever
    // of the two actions is guarded.
    assert.equal(await cancelar('Consumir', 'Levar'), RECUSA);
    await removerSenha();
  }
});
