/*
 * Drives PedidoService through the life of an order: drafts, placing, confirming, saving from
 * stale copies, payment, scheduling and searches. Two staff sessions and one customer session act
 * on the same stored documents, and the tests also write to those documents directly to stand for
 * changes made elsewhere. Most checks read the order back through `ler`, so they see what was
 * stored and not the object a caller was holding. The shop, its clock and its orders are shared by
 * all tests and are not reset between them, so the order of the tests matters.
 */
import assert from 'node:assert/strict';
import { after, before, it } from 'node:test';
import { Timestamp } from 'firebase/firestore';
import { firstValueFrom } from 'rxjs';
import { eventually } from '../../platform/test/eventually';
import { Shop } from '../../test/shop';
import { PermissaoPedido, type Usuario } from '../accounts/usuario';
import { Http } from '../core/data/http';
import { ErrorHandlerService } from '../core/reporting/error-handler.service';
import { EstoqueService } from '../stock/estoque.service';
import { AgendamentoService } from './agendamento.service';
import { PedidoMudou } from './gravar-pedido';
import { faltaPagar } from './record/partes-pagas';
import { novoPedido, type Pedido } from './record/pedido';
import type { ProdutoPedido } from './record/produto-pedido';
import { PedidoService } from './pedido.service';

let shop: Shop;
/** Two people at work at the same time, and a customer. */
let ana: PedidoService;
/**
 * Ana's own view of the booked slots, used to read them as the staff would.
 */
let agenda: AgendamentoService;
let caio: PedidoService;
let rui: PedidoService;
/**
 * Orders are tied to their customer by this uid, which is known only after signing in.
 */
let uidDoRui: string;

/**
 * The start of the shift doubles as its key: its seconds name the stored shift, and orders are
 * searched by this exact moment.
 */
const turno = Timestamp.fromDate(new Date('2030-03-01T21:00:00Z'));
/** A Saturday or a Sunday. Not today's weekday, whose evening may have begun: it can no longer be chosen then. */
const diaDeAmanha = new Date().getDay() === 6 ? 3 : 2;
/**
 * The hour is in UTC. With 2 as the day, `amanha(21)` is 21:00Z on Saturday 2 March 2030.
 */
const amanha = (hora: number) => Timestamp.fromDate(new Date(Date.UTC(2030, 2, diaDeAmanha, hora)));

before(async () => {
  shop = await Shop.open();
  // The catalogue holds the price as text with a comma, while the line of an order further down
  // carries the number 40.
  const pizza = { id: 'pizza', nome: 'Pizza', preco: '40,00', on: true };
  shop.platform.documents.set('locais/cantina/produtos/pizza', pizza);
  abrirTurno(turno);
  // And on the evening after, from six until nine.
  shop.platform.documents.update('locais/cantina', { agendarCaixaFechado: true, 'config.permiteAcrescimoJuros': true });
  // Three windows of an hour each: '18' gives 18:00 to 19:00 and '20' gives 20:00 to 21:00, with
  // room for five deliveries and five pickups in each.
  const vendas = ['18', '19', '20'].map((hora) => ({
    inicio: `${hora}:00`,
    termino: `${Number(hora) + 1}:00`,
    maximo: { entregar: 5, retirar: 5 },
  }));
  const noite = { aberto: true, inicio: '18:00', termino: '21:00', agendamento: true, agendaOutroCaixa: true, vendas };
  const horariosDia = [{ ...noite, qtDiasAgendarPedido: 9999 }];
  // `getDay()` counts from 0 for Sunday, the stored weekday from 1, so a Saturday is 6 + 1 = 7.
  const dia = { numeroDaSemana: amanha(21).toDate().getDay() + 1, aberto: true, horariosDia };
  shop.platform.documents.set('locais/cantina/dias_funcionamento/amanha', dia);
  // Every order permission is granted, so a refusal in these tests comes from the state of the
  // order and not from a missing right.
  const permissoes = { menu: [], pedidos: Object.values(PermissaoPedido) };
  const equipe: Usuario = { nome: 'Ana', tipo: 'Gerência', empresa: true, permissoes };
  // The outer parentheses are needed because a statement that starts with a brace would be read as
  // a block, not as an assignment to the variables above.
  ({ service: ana, agenda } = await entrar(equipe));
  caio = (await entrar(equipe)).service;
  const cliente = await entrar({ nome: 'Rui', tipo: 'Cliente' });
  rui = cliente.service;
  uidDoRui = cliente.uid;
});
after(() => shop.close());

function abrirTurno(inicio: Timestamp): void {
  // One that has still to begin is put right every minute.
  shop.platform.clock.set(inicio.toDate());
  const aberto = { status: 'Aberto', inicio: inicio.toDate(), termino: null };
  // `turno` is stored under 1898629200. A second shift gets a document of its own and leaves the
  // first as it is.
  shop.platform.documents.set(`locais/cantina/horarios_caixa/${inicio.seconds}`, aberto);
}

/**
 * Builds the services by hand, without Angular's injector. Each call makes a new PedidoService, so
 * people share what is stored but not what a service remembers.
 */
async function entrar(pessoa: Usuario) {
  const { nuvem, localService } = await shop.enter(pessoa);
  const http = new Http();
  const estoque = new EstoqueService(nuvem, http, localService, new ErrorHandlerService());
  const agenda = new AgendamentoService(localService);
  const service = new PedidoService(nuvem, localService, http, agenda, estoque);
  return { service, agenda, uid: nuvem.auth.currentUser!.uid };
}

/**
 * The null id stands for a line that has just been added; storing the order has to give it one.
 */
const linha = {
  id: null,
  produto: { id: 'pizza', nome: 'Pizza', on: true, preco: 40 },
  qnt: 1,
  valor: 40,
  opcoes: [],
  ps: [],
};

/** An order that the customer has placed. */
async function pedir(outros: Partial<Pedido> = {}): Promise<Pedido> {
  // Begins as a draft, since placing an order is a change to one that is already stored.
  const pedido: Pedido = {
    ...novoPedido(),
    cliente: { uid: uidDoRui, nome: 'Rui' },
    cliente_solicitou: true,
    tipo: 'Levar',
    status: 'Em cadastro',
    produtos: [linha],
    valor_total: 40,
  };
  // `cadastrar` writes the new id into this object, and `atualizar` below needs it to find the
  // document.
  await rui.cadastrar(pedido);
  // `outros` comes last, so a test can override any field, even the status.
  Object.assign(pedido, { status: 'Novo' }, outros);
  await rui.atualizar(pedido);
  return ler(pedido);
}

async function ler({ id }: Pedido): Promise<Pedido> {
  return (await ana.buscarPorIdUmaVez(id!))!;
}

// The order is a pickup, so its address has to go, and a fee that is not a number has to become 0.
// The number 1 is expected because this is the first order placed in the shop.
it('stores an order in one form: ids for its lines, null for what is missing, an address only for deliveries', async () => {
  const pedido = await pedir({ endereco_entrega: { bairro: 'Centro' } as never, valor_entrega: Number.NaN });
  assert.ok(pedido.produtos[0]!.id);
  const { versao, numero, endereco_entrega, valor_entrega, troco } = pedido;
  assert.deepEqual([versao, numero, endereco_entrega, valor_entrega, troco], [1, 1, null, 0, null]);
});

it('never brings a cancelled order back, however old the copy is that somebody works on', async () => {
  const pedido = await pedir();
  // Taken before the cancellation, so both still say 'Novo'. Each attempt gets its own copy
  // because the service writes its results into the object it is given.
  const copias = [copiaDe(pedido), copiaDe(pedido)];
  await rui.cancelar({ ...pedido, cli_cancelou: true });
  // The step is judged by the stored status, not by the one in the copy, so the old 'Novo' does
  // not help.
  await assert.rejects(ana.confirmar(copias[0]!), PedidoMudou);
  await assert.rejects(ana.atualizar({ ...copias[1]!, observacoes: 'Sem cebola' }), PedidoMudou);
  const { status, cli_cancelou, observacoes } = await ler(pedido);
  assert.deepEqual([status, cli_cancelou, observacoes ?? null], ['Cancelado', true, null]);
});

it('does not call off an order whose receipt is still valid', async () => {
  const pedido = await pedir();
  // Written past the service, as if the receipt had been issued while the customer was looking at
  // the order.
  shop.platform.documents.update(`locais/cantina/pedidos/${pedido.id}`, { notaFiscal: { id: 'n', emitida: true } });
  await assert.rejects(rui.cancelar({ ...pedido, cli_cancelou: true }), /NFC-e/);
  await assert.rejects(ana.rejeitar(pedido), /NFC-e/);
  // The refusal is thrown inside the transaction, before anything is written, so the status stays.
  assert.equal((await ler(pedido)).status, 'Novo');
});

it('confirms once when two people and the customer act at the same moment', async () => {
  const pedido = await pedir();
  // Not awaited yet, so that it overlaps with the two confirmations. The catch turns a refusal
  // into a value, which keeps one loser from ending the test.
  const desistencia = rui.cancelar({ ...pedido, cli_cancelou: true }).catch(() => 'recusado');
  const quem = await Promise.all([
    ana.confirmar({ ...pedido }).catch(() => 'recusado'),
    caio.confirmar({ ...pedido }).catch(() => 'recusado'),
  ]);
  // The comparison with true matters: 'recusado' is a non-empty string and would count as true by
  // itself.
  const desistiu = (await desistencia) === true;
  const confirmaram = quem.filter((resultado) => resultado === true).length;
  assert.equal((await ler(pedido)).status, desistiu ? 'Cancelado' : 'Confirmado');
  // Without a cancellation exactly one call answers true. The other finds the order already
  // confirmed and gets false, or is refused.
  assert.equal(confirmaram, desistiu ? 0 : 1);
});

it('accepts an order, or sends it elsewhere, only from the address that was seen', async () => {
  const pedido = await pedir();
  const mudar = (bairro: string) =>
    shop.platform.documents.update(`locais/cantina/pedidos/${pedido.id}`, {
      tipo: 'Entregar',
      endereco_entrega: { bairro },
    });
  mudar('Centro');
  const visto = await ler(pedido);
  mudar('Longe');
  // `visto` says Centro while Longe is stored, so `confirmar` throws before it asks for the fee,
  // and the 5 is not written.
  await assert.rejects(
    ana.confirmar(visto, () => ({ valor_entrega: 5 })),
    PedidoMudou,
  );
  // Nor does anybody write his own over one that a colleague has just given.
  const outro = { ...visto, endereco_entrega: { bairro: 'Batel' } as never };
  await assert.rejects(ana.atualizar(outro, visto), /agora tem outros dados de entrega/);
  // With a fresh copy the addresses agree, and the fee of 20 is stored in the same write as the
  // new status.
  assert.equal(await ana.confirmar(await ler(pedido), () => ({ valor_entrega: 20 })), true);
  assert.equal((await ler(pedido)).valor_entrega, 20);
});

it('keeps a payment and the work of others when an order is saved after a while', async () => {
  const novo = await pedir();
  const mudar = (campos: object) => shop.platform.documents.update(`locais/cantina/pedidos/${novo.id}`, { ...campos });
  mudar({ forma_pagamento: 'Pagamento automático via PIX' });
  const lido = await ler(novo);
  // The payment arrives after `lido` was read, so every copy made from it still lacks it.
  mudar({ pago: true });
  await caio.confirmar({ ...lido });
  // Compared with `lido`, only the note was edited. The confirmation and the payment are therefore
  // left alone, although the copy has neither.
  await ana.atualizar({ ...lido, observacoes: 'Sem cebola' }, lido);
  // Without `lido` nobody can tell an edit from an outdated value, so the stored payment wins over
  // the copy.
  await ana.atualizar({ ...lido, observacoes: 'Sem alho' });
  const { pago, status, observacoes, ...outros } = await ler(lido);
  assert.deepEqual([pago, status, observacoes], [true, 'Confirmado', 'Sem alho']);

  // At the counter it may be a mistake, which whoever has seen it can put right.
  const noBalcao = { ...outros, pago, status, forma_pagamento: 'Dinheiro' as const };
  mudar({ forma_pagamento: 'Dinheiro' });
  // The same rule holds for cash: with no `lido`, `pago: false` may just be old and is ignored.
  await ana.atualizar({ ...noBalcao, pago: false });
  assert.equal((await ler(lido)).pago, true);
  // Here the copy that was read says paid, so `pago: false` is a deliberate correction and is
  // written.
  await ana.atualizar({ ...noBalcao, pago: false }, noBalcao);
  assert.equal((await ler(lido)).pago, false);
});

it('changes an order of an older app, whose lines have no ids yet, like any other', async () => {
  // Drops the id altogether, which differs from the null that a newly added line has.
  const { id: _, ...semId } = linha;
  const abrir = async (id: string) => {
    const pedido = {
      id,
      tipo: 'Consumir',
      status: 'Confirmado',
      produtos: [semId, semId],
      valor_total: 80,
      pago: false,
    };
    shop.platform.documents.set(`locais/cantina/pedidos/${id}`, pedido);
    return (await ana.buscarPorIdUmaVez(id))!;
  };
  // As on a screen, what nobody has touched is the same in both.
  const cresce = await abrir('cresce');
  const [uma, outra] = cresce.produtos as [ProdutoPedido, ProdutoPedido];
  // The first line grows to 2 × 40 = 80 and the other stays at 40, which makes 120. `outra` is the
  // same object in both orders, so it counts as untouched.
  await ana.atualizar({ ...cresce, produtos: [{ ...uma, qnt: 2, valor: 80 }, outra], valor_total: 120 }, cresce);
  const { produtos, valor_total } = await ler(cresce);
  assert.deepEqual([produtos.map(({ qnt }) => qnt), valor_total], [[2, 1], 120]);

  const desconta = await abrir('desconta');
  // Two lines of 40 less a discount of 5 leave 75; the lines themselves do not change.
  await ana.atualizar({ ...desconta, descontoEquipe: 5, valor_total: 75 }, desconta);
  assert.equal((await ler(desconta)).valor_total, 75);

  // Whoever only closes bills changes nothing in their lines.
  const permissoes = { menu: [], pedidos: [PermissaoPedido.finalizar] };
  const lia = await entrar({ nome: 'Lia', tipo: 'Entregador', empresa: true, permissoes });
  assert.equal(await lia.service.finalizar(await abrir('acaba')), true);
});

it('stores a new order once, however often that is tried', async () => {
  // The id is chosen before the first attempt. That is what lets a repetition find the same order
  // instead of adding another.
  const pedido: Pedido = { ...novoPedido(), id: ana.novoId(), tipo: 'Levar', status: 'Em andamento', data_hora: turno };
  await ana.registrar({ ...pedido, valor_total: 10 });
  const { numero } = await ler(pedido);
  await caio.retirar({ ...pedido });
  // The answer to the first attempt was lost, and the kitchen has gone on.
  await ana.registrar({ ...pedido, valor_total: 12 });
  const guardado = await ler(pedido);
  // The number and the kitchen's status come from what is stored, the total of 12 from the
  // repeated attempt.
  assert.deepEqual([guardado.numero, guardado.status, guardado.valor_total], [numero, 'Pronto para retirar', 12]);
});

it('closes an order only for the bill that was seen, and no other is said to be paid or made cheaper', async () => {
  const visto = await pedir();
  await ana.confirmar(visto);
  // The bill doubles to 80 behind Ana's back, while `visto` still says 40.
  await caio.atualizar({ ...visto, produtos: [{ ...visto.produtos[0]!, qnt: 2, valor: 80 }], valor_total: 80 });
  const pago = { ...visto, forma_pagamento: 'Dinheiro' as const, pago: true };
  const quaseDeGraca = { ...visto, descontoEquipe: 39, valor_total: 1 };
  for (const decidido of [pago, quaseDeGraca]) await assert.rejects(ana.atualizar(decidido, visto), /agora custa R\$/);
  const fechado = { ...pago, acrescimo: 4 };
  // 40 + 4 = 44 rests on the old bill. The stored 80 with the surcharge makes 84, which the next
  // call gives and which is accepted.
  await assert.rejects(ana.finalizar({ ...fechado, valor_total: 44 }), PedidoMudou);
  assert.equal(await ana.finalizar({ ...fechado, valor_total: 84 }), true);
  const { status, valor_total, produtos, ...final } = await ler(visto);
  assert.deepEqual([status, final.pago, valor_total, produtos[0]!.statusProduto], ['Finalizado', true, 84, 'Pronto']);
});

it('adds nothing to a bill that a colleague has closed, whether or not one has seen that', async () => {
  const lido = await pedir();
  // Confirmed through a copy, so that `lido` keeps its old status and can serve below as the view
  // of somebody who missed the closing.
  await ana.confirmar({ ...lido });
  await ana.finalizar({ ...lido, forma_pagamento: 'Dinheiro', pago: true });
  const fechado = await ler(lido);
  for (const visto of [lido, fechado]) {
    // The null id marks the second line as new, not as a change to the first.
    const produtos = [...visto.produtos, { ...visto.produtos[0]!, id: null as never }];
    await assert.rejects(caio.atualizar({ ...visto, produtos, valor_total: 80 }, visto), PedidoMudou);
  }
  assert.deepEqual(await ler(lido), fechado);
});

it('knows what was paid of an order that has grown since, until it is closed', async () => {
  const pedido = await pedir({ forma_pagamento: 'Pix' });
  await ana.confirmar(pedido);
  // Reads the order afresh, saves the changes against that reading, and returns whether it is
  // paid, the parts paid so far and what is still owed.
  const salvar = async (mudancas: Partial<Pedido>) => {
    const lido = await ler(pedido);
    await ana.atualizar({ ...lido, ...mudancas }, lido);
    const { pago, partesPagas, ...guardado } = await ler(pedido);
    return [
      pago,
      (partesPagas ?? []).map(({ fp, valor }) => `${fp} ${valor}`),
      faltaPagar({ ...guardado, pago, partesPagas }),
    ];
  };
  assert.deepEqual(await salvar({ pago: true }), [true, [], 0]);
  // The 40 paid in full becomes a part once the total is 52, leaving 52 − 40 = 12 to pay.
  assert.deepEqual(await salvar({ valor_total: 52 }), [false, ['Pix 40'], 12]);
  assert.deepEqual(await salvar({ forma_pagamento: 'Dinheiro', pago: true }), [true, ['Pix 40', 'Dinheiro 12'], 0]);
  // Only the last payment is taken back; the 40 from before the order grew remains.
  assert.deepEqual(await salvar({ pago: false }), [false, ['Pix 40'], 12]);
  assert.deepEqual(await salvar({ valor_total: 60 }), [false, ['Pix 40'], 20]);

  // Closing settles the remaining 60 − 40 = 20 in cash. With two ways of paying, the single
  // `forma_pagamento` ends up null and the list holds both.
  await ana.finalizar({ ...(await ler(pedido)), forma_pagamento: 'Dinheiro' });
  const { pago, formasPagamento, forma_pagamento } = await ler(pedido);
  const partes = formasPagamento!.map(({ fp, valor }) => `${fp} ${valor}`);
  assert.deepEqual([pago, partes, forma_pagamento], [true, ['Pix 40', 'Dinheiro 20'], null]);
});

it('books one slot for a scheduled order, and frees it when the customer gives up', async () => {
  const { documents } = shop.platform;
  const vagas = () => documents.find<{ inicio: Date }>('locais/cantina/agendamentos').map(({ inicio }) => inicio);
  const pedido = await pedir();
  await rui.agendar(pedido, { inicio: amanha(21), termino: amanha(22) });
  // The slot is looked up by the order's id and overwritten, so moving from 21 to 22 leaves one
  // booking and not two.
  await rui.agendar(pedido, { inicio: amanha(22), termino: amanha(23) });
  // Without an end the slot is refused before anything is read or written, so the booking at 22
  // stands.
  await assert.rejects(rui.agendar(pedido, { inicio: amanha(21) } as never));
  assert.deepEqual(vagas(), [amanha(22).toDate()]);

  // Older apps book slots without naming the order.
  documents.set('locais/cantina/agendamentos/antigo', { inicio: amanha(20).toDate(), termino: amanha(21).toDate() });
  const marcados = await agenda.agendamentos(amanha(0));
  assert.deepEqual(
    marcados.map(({ pedidoId }) => pedidoId),
    [pedido.id],
  );
  // Has to go before the last check, which expects no slots at all; cancelling frees only those
  // that name the order.
  documents.remove('locais/cantina/agendamentos/antigo');
  await rui.cancelar({ ...pedido, cli_cancelou: true });
  await firstValueFrom(ana.buscarPorId(pedido.id!));
  // `cancelar` starts deleting the slot without waiting for it to finish, so the check is repeated
  // until it holds.
  await eventually(() => assert.deepEqual(vagas(), []));
});

it('never takes an order back that was placed on another device, nor one that waits for its PIX', async () => {
  const comecar = async () => {
    const rascunho: Pedido = {
      ...novoPedido(),
      status: 'Em cadastro',
      cliente_solicitou: true,
      cliente: { uid: uidDoRui },
      tipo: 'Levar',
      produtos: [linha],
      valor_total: 40,
    };
    await rui.cadastrar(rascunho);
    return ler(rascunho);
  };
  const emCadastro = () => firstValueFrom(rui.buscarEmCadastro(uidDoRui));
  const lido = await comecar();
  assert.equal((await emCadastro())?.id, lido.id);
  // Passes a copy, so `lido` stays a draft and can play the other device, which has not heard that
  // the order was placed.
  await rui.continuar({ ...lido, status: 'Novo' }, lido);
  await assert.rejects(rui.continuar({ ...lido, observacoes: 'Sem cebola' }, lido), PedidoMudou);
  const { status, observacoes } = await ler(lido);
  assert.deepEqual([status, observacoes ?? null], ['Novo', null]);

  const comPix = await comecar();
  const pix = { pedido: comPix.id, valor: 40, status: 'PENDENTE', cobranca: 'pix', dataPagamento: new Date() };
  shop.platform.documents.set('locais/cantina/pagamentos/pix', pix);
  const agendamento = { inicio: amanha(21), termino: amanha(22) };
  await rui.continuar({ ...comPix, agendado: true, agendamento, pendenteAgendamento: true }, comPix);
  // The order is still a draft by status, but `pendenteAgendamento` keeps it out of the result.
  // The first draft has been placed, so nothing else is found.
  assert.equal(await emCadastro(), null);
});

it('finds the orders of a shift and by payment, the newest first', async () => {
  const outroTurno = Timestamp.fromDate(new Date('2030-03-02T21:00:00Z'));
  // Moves the clock on by a day, so that the search by shift finds this test's two orders and none
  // from the tests above.
  abrirTurno(outroTurno);
  const primeiro = await pedir();
  const segundo = await pedir();
  const doTurno = await firstValueFrom(ana.buscarPorDia(outroTurno));
  assert.deepEqual(
    doTurno.map(({ id }) => id),
    [segundo.id, primeiro.id],
  );
  const pagos = await ana.buscarPorFiltroUmaVez(true, turno.toDate(), shop.platform.clock.now());
  // The paid orders come from earlier tests, since this one pays for none. The length is checked
  // too because `every` is true for an empty list.
  assert.ok(pagos.length > 0 && pagos.every(({ pago }) => pago));
});

/** What a screen that works on its own copy holds. */
function copiaDe(pedido: Pedido): Pedido {
  // The lines are copied as well, so editing one does not reach the original; objects inside a
  // line are still shared.
  return { ...pedido, produtos: pedido.produtos.map((linha) => ({ ...linha })) };
}
