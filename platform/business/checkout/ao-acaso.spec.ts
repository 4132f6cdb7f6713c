/*
 * Plays random games against the whole platform: two customers begin, change, pay for and cancel
 * orders while staff and clock move on. Each game has a local of its own and a seed that fixes all
 * its draws. After the steps time runs on until matters have settled, and then the books are
 * compared: what stock, points, coupon and acquirer show against what the orders that count add up
 * to. Refusals along the way are not failures; they just go into the history that is printed when
 * the books disagree.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { efeitoDe, encerrado, permiteMover } from '../../../app/orders/movimentos';
import { pagoOnline } from '../../../app/orders/record/pago-online';
import type { Usuario } from '../../../app/accounts/usuario';
import type { Cupom } from '../../../app/customers/cupom';
import type { Pedido } from '../../../app/orders/record/pedido';
import { CREDENCIAIS } from '../../outside/acquirer/adquirente';
import { chaveDaConfiguracao } from '../../stock/configuracao-guardada';
import { lineOf, openKitchen, openTomorrow, orderOf } from '../../test/orders';
import { addManager } from '../../test/people';
import { addStock } from '../../test/stock';
import { TestPlatform } from '../../test/test-platform';
import type { Data } from '../frame/plain-values';
import { vale } from '../orders/vale';

/**
 * Among these are some that go wrong as soon as a single safeguard is missing. Another game is played with SEMENTE=17, and
 * many with JOGOS=1000 from that one on.
 */
const { JOGOS = 40, SEMENTE = 200 } = process.env;
const PASSOS = 15;
const CLIENTES = ['rui', 'eva'];

let server: TestPlatform;
before(async () => {
  server = await TestPlatform.start();
  server.platform.clock.set(new Date('2030-03-01T12:00:00Z'));
});
after(() => server.stop());

/** Draws the same each time. */
function sorteio(semente: number): <Valor>(valores: readonly Valor[]) => Valor {
  let estado = semente;
  return (valores) => {
    // `Math.imul` keeps the low 32 bits of the product, and `>>> 0` makes the sum unsigned, so the
    // state stays a whole number below 2 to the 32nd.
    estado = (Math.imul(estado, 1_103_515_245) + 12_345) >>> 0;
    // The lowest bits of such a generator repeat in short cycles, so eight are dropped before
    // choosing. A value listed twice is drawn twice as often. The list must not be empty.
    return valores[(estado >>> 8) % valores.length]!;
  };
}

/** A business with six dishes, a coupon for one order, and room for one order tomorrow, at the slot that it answers. */
function abrirLoja(local: string): Data {
  const { adquirente, documents, memory } = server.platform;
  const fidelidade = { on: true, tipo: 'cashback', valPto: 1000, descPt: 1, limDes: 5, onCupom: true };
  documents.set(`locais/${local}`, { id: local, fidelidade, adquirentesAtivas: { credito: 'mp', pix: 'mp' } });
  documents.set(`locais/${local}/adquirentes/mp`, { id: 'mp', nome: 'MercadoPago', ...CREDENCIAIS.MercadoPago });
  const cupom = { on: true, tipo: 'Cupom', tipoValor: 'Reais', valorDesconto: 10, limiteUso: 1 };
  documents.set(`locais/${local}/cupons_desconto/dez`, cupom);
  // Selling beyond the stock is forbidden; otherwise the limit of six dishes checked at the end
  // would not hold.
  memory.set(chaveDaConfiguracao(local), { ativado: true, permitirVendaAcimaQuantidadeEstoque: false });
  addStock(server, local, `prato-${local}`, 6, { produto: 'prato' });
  addManager(server, local, 'ana');
  for (const uid of CLIENTES) {
    const usuario = `locais/${local}/usuarios/${uid}`;
    // Five points each, so the two hold 10 together, the figure from which the final count starts.
    documents.set(usuario, { uid, tipo: 'Cliente', score: 5 });
    const { id } = adquirente.guardarCartao(uid, '4111111111111234', 'Visa');
    documents.set(`${usuario}/cartoes/${id}`, { id, tipo: 'CREDITO', adquirenteId: 'mp' });
  }
  openKitchen(server, local);
  return openTomorrow(server, local, 1);
}

async function jogar(semente: number): Promise<void> {
  const { adquirente, clock, documents, insumos, timetable } = server.platform;
  // Every draw moves the same state on. One call more, or in another place, turns the rest of the
  // game into another for the same seed.
  const um = sorteio(semente);
  // The server, its clock and the acquirer are shared between games, so all that is counted is
  // picked out by this name.
  const local = `l${semente}`;
  const amanha = abrirLoja(local);
  const caminho = (id: string) => `locais/${local}/pedidos/${id}`;
  const ler = (id: string) => documents.get<Pedido>(caminho(id)) as Pedido | undefined;

  /** Begins an order, changes it or places it, as somebody does who writes past the app. */
  async function escolher(id: string, uid: string): Promise<string> {
    const [pratos, cupom, desc] = [um([1, 2, 3]), um([0, 0, 10]), um([0, 0, 5])];
    // Three dishes with the coupon and 5 off come to 30 - 10 - 5 = 15. One dish with both would be
    // -5 and is sent as 0.
    const escolhas = {
      produtos: [lineOf(pratos)],
      cupomId: cupom ? 'dez' : null,
      desc,
      valor_total: Math.max(pratos * 10 - cupom - desc, 0),
      forma_pagamento: um(['Dinheiro', 'Pagamento online no celular', 'Pagamento automático via PIX']),
      ...um<Data>([{ agendado: false }, { agendado: true, agendamento: amanha }]),
    };
    const [cartaoPagamento] = documents.find(`locais/${local}/usuarios/${uid}/cartoes`);
    if (!ler(id)) return server.set(uid, caminho(id), orderOf(uid, 10, { ...escolhas, cartaoPagamento }));
    const status = um(['Em cadastro', 'Novo', 'Novo', 'Novo', 'Aguardando pagamento', 'Cancelado']);
    // Choices alone, choices with a status, a status alone, or a bare flag: placing an order need
    // not come together with its contents.
    const mudanca = um<Data>([escolhas, { ...escolhas, status }, { status }, { pendenteAgendamento: true }]);
    return `${JSON.stringify(mudanca)} ${await server.update(uid, caminho(id), mudanca)}`;
  }

  async function pagar(pedidoId: string, uid: string): Promise<string> {
    // Set before the call, as it decides how the acquirer behaves in it. Three in five are
    // accepted; the others give no answer or a late one.
    adquirente.proximo = um(['aceito', 'aceito', 'aceito', 'semResposta', 'demorado']);
    const corpo = { localId: local, pedidoId, metodoPagamento: um(['pix', 'credito']) };
    const { answer } = await server.call('POST', '/api/pagamento-online/pagar', corpo, uid);
    return `${corpo.metodoPagamento} ${JSON.stringify(answer)}`;
  }

  /** The acquirer tells of it at once, or waits until he is asked. */
  async function receber(): Promise<string> {
    const aberta = adquirente.cobrancas().find((outra) => outra.local === local && outra.situacao === 'pendente');
    if (!aberta) return 'nothing';
    adquirente.pagarPix(aberta.id);
    // Half of the time nobody announces the payment, and the platform has to find out by itself
    // while time passes.
    if (um([true, false])) await server.call('POST', `/api/pagamento-online/webhook/mp/${local}`, { id: aberta.id });
    return `${aberta.valor}`;
  }

  async function atender(id: string): Promise<string> {
    const [pedido, passo] = [ler(id)!, um(['confirmar', 'rejeitar', 'finalizar'] as const)];
    // Staff keep to the moves that the app allows, unlike the customers, who write whatever they
    // draw.
    return permiteMover(pedido, passo) ? server.update('ana', caminho(id), efeitoDe(passo, pedido)) : 'nothing';
  }

  async function esperar(): Promise<string> {
    const minutos = um([1, 3, 16]);
    clock.set(new Date(clock.now().getTime() + minutos * 60_000));
    timetable.runAll();
    // What is asked of the acquirer comes after the commit.
    await new Promise(setImmediate);
    return `${minutos} minutes`;
  }

  const historia = [`game ${semente}`];
  for (let i = 0; i < PASSOS; i++) {
    const uid = um(CLIENTES);
    // A new one when the last has come to its end.
    let id = uid;
    // Ended orders stay where they are: after `rui` comes `rui-`, then `rui--`, until an id is
    // free or its order is still open.
    while (ler(id) && encerrado(ler(id)!)) id += '-';
    // Without an order there is nothing to pay or attend to, so the step can only begin one. This
    // is what lets `atender` count on finding it.
    const passo = ler(id) ? um([escolher, escolher, escolher, pagar, pagar, receber, atender, esperar]) : escolher;
    historia.push(`${id} ${passo.name} ${await passo(id, uid)}`);
  }
  // Between 20 and 320 minutes go by, so that late answers and unfinished payments are dealt with
  // before anything is counted.
  for (let i = 0; i < 20; i++) await esperar();
  conferir();

  function conferir(): void {
    const pedidos = documents.find<Pedido>(`locais/${local}/pedidos`);
    // Only orders that count are summed. Whatever the others had taken must have been given back,
    // or the two sides differ.
    const valem = pedidos.filter(vale);
    const soma = (parcela: (pedido: (typeof pedidos)[0]) => number) =>
      valem.reduce((total, p) => total + parcela(p), 0);
    const pratos = soma(({ produtos }) => produtos[0]!.qnt!);
    const cobrado = adquirente.cobrancas().filter((outra) => outra.local === local && outra.situacao === 'paga');
    const [rui, eva] = CLIENTES.map((uid) => documents.get<Usuario>(`locais/${local}/usuarios/${uid}`)!.score!);
    const { qntUtilizado } = documents.get<Cupom>(`locais/${local}/cupons_desconto/dez`)!;
    // If the one order that counts has three dishes, the coupon and 5 off, and was paid online,
    // both sides show a total of 15, 15 charged, 3 in stock, 5 points left and one coupon used.
    const tem = {
      total: soma(({ valor_total }) => valor_total),
      cobrado: cobrado.reduce((total, { valor }) => total + valor, 0),
      estoque: insumos.buscar(local, `prato-${local}`)!.quantidade,
      pontos: rui! + eva!,
      cupons: qntUtilizado,
    };
    const devia = {
      total: 10 * pratos - soma(({ cupom, desc }) => (cupom ?? 0) + (desc ?? 0)),
      cobrado: soma((pedido) => (pagoOnline(pedido as Pedido) ? pedido.valor_total : 0)),
      estoque: 6 - pratos,
      pontos: 10 - soma(({ desc }) => desc ?? 0),
      cupons: soma(({ cupomId }) => Number(Boolean(cupomId))),
    };
    assert.deepEqual(tem, devia, historia.join('\n'));
    const marcados = soma(({ agendado }) => Number(agendado));
    // Equal books are not enough: seven dishes sold and a stock of -1 would agree with each other.
    // So the limits are checked on their own: six dishes, one scheduled order, one coupon, no
    // negative points.
    assert.ok(pratos <= 6 && marcados <= 1 && qntUtilizado <= 1 && Math.min(rui!, eva!) >= 0, historia.join('\n'));
    // It would be looked after to the end.
    documents.remove(`locais/${local}`);
  }
}

test('whatever customers do, in whatever order, they pay for what they get, and nothing is taken twice', async () => {
  // One after the other, since games share the clock and the acquirer's next answer. The
  // environment gives text, and without `Number` '17' + 1 would be '171'. By default the seeds run
  // from 200 to 239.
  for (let jogo = 0; jogo < Number(JOGOS); jogo++) await jogar(Number(SEMENTE) + jogo);
});
