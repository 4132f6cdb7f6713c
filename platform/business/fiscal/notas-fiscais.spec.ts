/*
 * Drives the receipt routes over HTTP against one running test platform, whose fiscal provider can
 * be told how its next request ends. The helpers write settings and orders straight into the
 * store, call a route as a given person and read back what was stored. The tests share the
 * business centro and depend on their order: receipts of one are still there for the next, and the
 * single cancelled file counted in the download comes from the cancellation in the first test.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { strFromU8, unzipSync } from 'fflate';
import type { DefNotaFiscal } from '../../../app/core/business-document/def-nota-fiscal';
import type { NotaFiscal } from '../../../app/fiscal/nota-fiscal';
import { novoPedido, type Pedido } from '../../../app/orders/record/pedido';
import { Desfecho } from '../../outside/fiscal/provedor';
import { addManager } from '../../test/people';
import { TestPlatform } from '../../test/test-platform';
import type { Data, Stored } from '../frame/plain-values';

const CODIGOS = { emiteNf: true, codigoNcm: '19059090', cfop: '5101' };
const CPF = '529.982.247-25';
let server: TestPlatform;

before(async () => {
  server = await TestPlatform.start();
  addManager(server, 'centro', 'ana');
  const { documents } = server.platform;
  ajustar({});
  // The fiscal codes sit on the category alone. Neither the product below nor the order lines made
  // by pedir carry any, so a receipt can be issued only if they are looked up through the
  // category.
  documents.set('locais/centro/categorias/massas', { id: 'massas', notaFiscal: CODIGOS });
  documents.set('locais/centro/produtos/lasanha', { id: 'lasanha', categoria: { id: 'massas' } });
});

after(() => server.stop());

/**
 * Starts from the same defaults at each call, so a setting that an earlier test passed in has to
 * be named again to be written.
 */
function ajustar(mudanca: Partial<DefNotaFiscal>): void {
  const endereco = { uf: 'PR' };
  const defNotaFiscal = { emiteNf: true, idFocusNFe: 'x', cnpjNota: '11.222.333/0001-81', endereco, ...mudanca };
  server.platform.documents.set('locais/centro', { id: 'centro', defNotaFiscal });
}

function pedir(id: string, mudanca: Partial<Pedido> = {}): void {
  // The ampersand is there for the XML, where the download test expects it as a character
  // reference.
  const produto = { id: 'lasanha', nome: 'Lasanha & Cia', preco: 40 };
  const produtos = [{ id: 'l', qnt: 1, valor: 40, opcoes: [], ps: [], produto }];
  // mudanca comes last and wins over the defaults, which make a finished order of 40 to take away.
  // The write has no client behind it, so duties that refuse a client's change let it pass.
  const pedido = { ...novoPedido(), id, tipo: 'Levar', status: 'Finalizado', produtos, valor_total: 40, ...mudanca };
  server.platform.documents.set(`locais/centro/pedidos/${id}`, pedido as unknown as Data);
}

const pedido = (id: string) => server.platform.documents.get<Pedido>(`locais/centro/pedidos/${id}`)!;
const notas = (pedidoId: string) =>
  server.platform.documents.find<NotaFiscal>('locais/centro/notas_fiscais', { where: { pedidoId } });

async function chamar(caminho: string, corpo: object, uid = 'ana') {
  const { status, answer } = await server.call('POST', `/api/nfce/${caminho}`, { localId: 'centro', ...corpo }, uid);
  return { status, msg: answer['msg'] as string, nota: answer['notaFiscal'] as Stored<NotaFiscal> | undefined };
}

test('an order has one receipt, whatever answer was lost, and another one after that was cancelled', async () => {
  ajustar({ enviarEmailDestinatario: true });
  pedir('a', { numero: 7, cliente: { nome: 'Maria', email: 'maria@mail.example', cpfCnpj: CPF.replace(/\D/g, '') } });
  // The answer is lost, so the record stays at emitindo and the route reports 504. The second call
  // must find that receipt instead of making another.
  server.platform.provedorFiscal.proximo = Desfecho.semResposta;
  assert.equal((await chamar('emitir', { pedidoId: 'a' })).status, 504);
  const { nota } = await chamar('emitir', { pedidoId: 'a' });
  assert.deepEqual(
    [nota?.status, nota?.total, nota?.numeroPedido, nota?.cliente?.cpfCnpj, nota?.contingencia],
    ['autorizado', 40, 7, CPF, false],
  );
  assert.match(nota!.chaveNfe!, /^41\d{42}$/);
  assert.equal(server.platform.provedorFiscal.notas().length, 1);
  assert.deepEqual(
    server.platform.outbox.list().map(({ text }) => text.endsWith(nota!.caminhoDanfe!)),
    [true],
  );
  assert.deepEqual(pedido('a').notaFiscal, { id: nota!.id, emitida: true, cancelada: false });
  assert.deepEqual(pedido('a').atendentes, ['Ana']);

  // Its customer has paid: the money does not go back beside the receipt.
  server.platform.documents.update('locais/centro/pedidos/a', { status: 'Confirmado' });
  // The order was first put back to Confirmado. Had it stayed Finalizado, deleting it would break
  // the rule on finished orders as well, and the receipt rule would not be tested by itself.
  const cancelar = await server.update('ana', 'locais/centro/pedidos/a', { status: 'Cancelado' });
  const excluir = await server.remove('ana', 'locais/centro/pedidos/a');
  assert.deepEqual([cancelar, excluir], Array(2).fill('A NFC-e já foi emitida!'));
  // Cancelling a second time gives the same answer instead of an error.
  for (let i = 0; i < 2; i++) {
    const { nota: cancelada } = await chamar('cancelar', { nfId: nota!.id });
    assert.deepEqual([cancelada?.status, cancelada?.msgSefaz], ['cancelado', 'Cancelada por Ana']);
  }
  assert.deepEqual(pedido('a').notaFiscal, { id: nota!.id, emitida: false, cancelada: true });
  // A cancelled receipt no longer counts for the order, so this call makes a new one with a key of
  // its own.
  const outra = await chamar('emitir', { pedidoId: 'a' });
  assert.notEqual(outra.nota?.chaveNfe, nota!.chaveNfe);
  assert.equal(notas('a').filter(({ status }) => status === 'autorizado').length, 1);

  pedir('sem-nota');
  assert.match(await server.remove('ana', 'locais/centro/pedidos/sem-nota'), /finalizado não pode ser excluído/);
  // Without a client the same deletion goes through, since that rule binds clients alone.
  server.platform.documents.remove('locais/centro/pedidos/sem-nota');
});

test('a receipt that was lost on its way is sent again under the same reference', async () => {
  const { documents, provedorFiscal, timetable } = server.platform;
  pedir('perdida');
  provedorFiscal.proximo = Desfecho.perdida;
  assert.equal((await chamar('emitir', { pedidoId: 'perdida' })).status, 504);
  const [{ referencia, status }] = notas('perdida');
  assert.equal(status, 'emitindo');
  // The recurring job takes up receipts left at emitindo. It has to keep the referencia, because
  // the provider is asked for a receipt by it.
  timetable.runAll();
  assert.partialDeepStrictEqual(notas('perdida'), [{ referencia, status: 'autorizado' }]);
  assert.equal(provedorFiscal.consultar('centro', referencia!)?.referencia, referencia);
  documents.remove('locais/centro/pedidos/perdida');
});

test('a refused receipt says why, and is the same one when it is issued again', async () => {
  // A delivery without the customer's CPF is turned down until emiteNFCeSemCliente is set, while
  // the takeaway order of the test before got through without one.
  pedir('b', { tipo: 'Entregar', forma_pagamento: 'A prazo', partesPagas: [{ fp: 'Pix', valor: 10 }] });
  assert.equal((await chamar('emitir', { pedidoId: 'b' })).msg, 'Informe o CPF/CNPJ do cliente.');
  ajustar({ emiteNFCeSemCliente: true });
  server.platform.provedorFiscal.proximo = Desfecho.recusada;
  const { msg, nota } = await chamar('emitir', { pedidoId: 'b' });
  assert.deepEqual([nota?.status, nota?.msgSefaz], ['erro_autorizacao', msg]);
  assert.equal(pedido('b').notaFiscal?.emitida, false);
  const outra = (await chamar('emitir', { pedidoId: 'b' })).nota;
  // The 10 already paid in Pix are named first, then the order's own way of paying for what is
  // left of the 40.
  assert.deepEqual([outra?.tipo, outra?.formaPagamento], ['presencial', 'Pix, A prazo']);
  assert.equal(notas('b').length, 1);
});

test('a finished order gets its receipt by itself, and the slow answer of the tax authority is not missed', async () => {
  ajustar({ emiteAuto: 'EMITIR_FINALIZADO' });
  const { clock, provedorFiscal, timetable } = server.platform;
  provedorFiscal.proximo = Desfecho.demorada;
  pedir('c');
  timetable.runAll();
  // In one turn the job sends what is pending and then asks after what is in progress, so this
  // receipt has been through both steps and still has no decision.
  assert.equal(notas('c')[0]!.status, 'processando_autorizacao');
  clock.set(new Date(Date.now() + 11_000));
  timetable.runAll();
  assert.equal(notas('c')[0]!.status, 'autorizado');
  assert.equal(pedido('c').notaFiscal?.emitida, true);
  // Nothing was sold to somebody who never came, though the end of the shift finishes his order.
  for (const status of ['Novo', 'Finalizado'] as const) pedir('ninguem', { status });
  timetable.runAll();
  // Not even a pending receipt was made: the duty returned before it came to doPedido.
  assert.deepEqual(notas('ninguem'), []);
});

test('what was issued in contingency is reported later, and a month of receipts can be taken along', async () => {
  pedir('d');
  server.platform.provedorFiscal.proximo = Desfecho.contingencia;
  const { nota } = await chamar('emitir', { pedidoId: 'd' });
  assert.deepEqual([nota?.contingencia, nota?.contingenciaEfetiva], [true, false]);
  // Brought along from elsewhere, so the provider has never heard of them.
  const alheia = { status: 'autorizado', contingencia: true, contingenciaEfetiva: false, dataEmissao: new Date() };
  for (const id of ['x1', 'x2']) server.platform.documents.set(`locais/centro/notas_fiscais/${id}`, { id, ...alheia });
  // The receipt of order d is reported while x1 and x2 fail, which makes the 2. Failures do not
  // keep the others from being reported.
  assert.match((await chamar('sincronizar', {})).msg, /não puderam ser sincronizadas: 2\./);
  assert.equal(notas('d')[0]!.contingenciaEfetiva, true);
  assert.equal((await chamar('sincronizar-nf', { nfId: 'x1' })).status, 409);
  assert.equal((await chamar('sincronizar-nf', { nfId: nota!.id })).status, 200);

  const agora = new Date();
  // The route counts months from 0, as getMonth does.
  const busca = `mes=${agora.getMonth()}&ano=${agora.getFullYear()}&localId=centro`;
  const headers = { Authorization: server.token('ana') };
  const resposta = await fetch(`${server.url}/api/nfce/baixar-xmls?${busca}`, { headers });
  const arquivos = unzipSync(new Uint8Array(await resposta.arrayBuffer()));
  assert.match(strFromU8(arquivos[`${nota!.chaveNfe}-nfe.xml`]!), /<xProd>Lasanha &#38; Cia<\/xProd>.*<vNF>40\.00</);
  assert.equal(Object.keys(arquivos).filter((nome) => nome.endsWith('-can.xml')).length, 1);
  const danfe = await fetch(nota!.caminhoDanfe!);
  // latin1 turns each byte into one character, so the signature can be compared as text although
  // the rest is binary.
  assert.equal(Buffer.from(await danfe.arrayBuffer()).toString('latin1', 0, 5), '%PDF-');
});

test('a draft is issued as it was written, and what was issued is out of reach', async () => {
  const caminho = 'locais/centro/notas_fiscais/m';
  const produtos = [{ id: 'l', qnt: 2, valor: 51.8, produto: { id: 'lasanha', nome: 'Lasanha', preco: '25,90' } }];
  // Two at 25,90 make 51.80, and the discount of 1.80 leaves the total of 50 that the issued
  // receipt must still show.
  const rascunho = { id: 'm', status: 'rascunho', tipoNotaFiscal: 'NFC-e', total: 50, desconto: 1.8, produtos };
  assert.equal(await server.set('ana', caminho, { ...rascunho, pedidoId: 'a', chaveNfe: 'x' }), 'ok');
  const guardado = server.platform.documents.get<NotaFiscal>(caminho)!;
  // The order and the key that the client claimed are dropped, and the date left out is filled in.
  assert.deepEqual(
    [guardado.pedidoId, guardado.chaveNfe, guardado.dataEmissao instanceof Date],
    [undefined, undefined, true],
  );
  assert.equal((await chamar('emitir-sem-pedido', { notaId: 'm' })).nota?.total, 50);
  assert.equal(await server.set('ana', caminho, rascunho), 'PERMISSION_DENIED');
  assert.equal(await server.remove('ana', caminho), 'PERMISSION_DENIED');
  assert.equal((await chamar('cancelar', { nfId: 'm' }, 'rui')).status, 403);
});
