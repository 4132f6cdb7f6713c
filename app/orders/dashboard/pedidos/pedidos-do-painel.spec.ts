/*
 * Checks on plain data, with no screen involved, which orders of a shift each member sees, how
 * orders are searched and labelled, which kinds of order a member handles and when a list goes
 * back to its top. Small builders supply a complete order, business and member, and each case
 * overrides only what it is about. Several cases share the orders of doTurno, so an order added
 * there can change many expected strings at once.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { Timestamp } from 'firebase/firestore';
import type { Usuario } from '../../../accounts/usuario';
import { novaConfigLocal } from '../../../core/business-document/config-local';
import { novoLocal, type Local } from '../../../core/business-document/local';
import type { Horario } from '../../../hours/horario';
import { novoPedido, type Pedido } from '../../record/pedido';
import { rotuloDoTipo } from '../../record/rotulo-do-tipo';
import { modosDoMembro } from './modos-do-membro';
import { pedidosDoPainel } from './pedidos-do-painel';
import { pesquisarPedidos } from './pesquisar-pedidos';
import { voltarAoInicio } from './voltar-ao-inicio';

/**
 * `outros` comes last and wins over the defaults. A case that does not mention cliente_solicitou
 * is therefore about an order that the customer placed himself.
 */
const pedido = (id: string, outros: Partial<Pedido>): Pedido => ({
  ...novoPedido(),
  id,
  tipo: 'Levar',
  cliente_solicitou: true,
  ...outros,
});
/**
 * Tables are on unless a case turns them off. `config` is merged key by key, whereas a config
 * inside `outros` would replace the whole of it.
 */
const local = (config: object = {}, outros: Partial<Local> = {}): Local => ({
  ...novoLocal(),
  config: { ...novaConfigLocal(), consumir: true, ...config },
  ...outros,
});
/**
 * Here `pedidos` holds permissions, not orders. The cast lets a case name them as plain strings.
 */
const membro = (tipo: Usuario['tipo'], pedidos: string[], outros: Partial<Usuario> = {}): Usuario => ({
  uid: 'ana',
  empresa: true,
  tipo,
  permissoes: { menu: [], pedidos: pedidos as never },
  ...outros,
});
const aberto = { id: 't', status: 'Aberto' } as Horario;
const gerente = membro('Gerência', ['Confirmar']);
/**
 * Joins the ids in list order, so that one string checks both which orders are there and their
 * sequence. An empty list gives ''.
 */
const ids = (pedidos: Pedido[]) => pedidos.map(({ id }) => id).join(' ');

/**
 * Apart from their ids, montando and balcao differ only in who entered them, and that alone
 * decides whether an unfinished order is shown.
 */
const doTurno = [
  pedido('novo', { status: 'Novo' }),
  pedido('montando', { status: 'Em cadastro' }),
  pedido('balcao', { status: 'Em cadastro', cliente_solicitou: false }),
  pedido('agendado', { status: 'Agendado' }),
  pedido('mesa', { status: 'Confirmado', tipo: 'Consumir' }),
  pedido('moto1', { status: 'Confirmado', tipo: 'Entregar', entregador: { id: 'e1' } as never }),
  pedido('moto2', { status: 'Em andamento', tipo: 'Entregar', entregador: { id: 'e2' } as never }),
  pedido('feito', { status: 'Finalizado' }),
];

it('shows each member the orders of the shift that concern him', () => {
  const ver = (usuario: Usuario, umLocal = local()) => ids(pedidosDoPainel(doTurno, aberto, usuario, umLocal).pedidos);
  // Missing are montando, which its customer has not sent yet, agendado, and mesa, which belongs
  // to the list of the tables.
  assert.equal(ver(gerente), 'novo balcao moto1 moto2 feito');
  assert.equal(ver(gerente, local({ exibePedidosEmCadastro: true })), 'novo montando balcao moto1 moto2 feito');
  assert.equal(ver(gerente, local({}, { ocultarPedidosFinalizados: true })), 'novo balcao moto1 moto2');
  // Whoever says of a delivery that it is on a table does not get it out of sight where there is none.
  assert.equal(ver(gerente, local({ consumir: false })), 'novo balcao mesa moto1 moto2 feito');
  // The dining room lists open bills only, and guests may have paid this one.
  const cancelada = [pedido('cancelada', { status: 'Cancelado', tipo: 'Consumir' })];
  assert.equal(ids(pedidosDoPainel(cancelada, aberto, gerente, local()).pedidos), 'cancelada');
  const cozinha = membro('Produção', ['Produzir']);
  // Whoever only produces gets nothing before it is confirmed: novo and balcao drop out. A further
  // permission, as in the case with Confirmar below, lifts that limit.
  assert.equal(ver(cozinha), 'moto1 moto2 feito');
  // Nobody has paid for it yet.
  const comPix = [true, false].map((pago) => pedido(`pix-${pago}`, { status: 'Aguardando pagamento', pago }));
  assert.equal(ids(pedidosDoPainel(comPix, aberto, cozinha, local()).pedidos), 'pix-true');
  assert.equal(ver(membro('Produção', ['Produzir', 'Confirmar'])), 'novo balcao moto1 moto2 feito');
  // Without an id of his own as deliverer the member sees all confirmed deliveries; with e2 he
  // sees only those given to e2.
  assert.equal(ver(membro('Entregador', ['Entregar'])), 'moto1 moto2');
  assert.equal(ver(membro('Entregador', ['Entregar'], { entregador: { id: 'e2' } as never })), 'moto2');
});

it('is empty once nothing is left to do in a closed shift, but not while it is paused', () => {
  const fechado = { ...aberto, status: 'Fechado' } as Horario;
  const ver = (turno: Horario, pedidos = doTurno) => ids(pedidosDoPainel(pedidos, turno, gerente, local()).pedidos);
  assert.equal(ver(fechado), 'novo balcao moto1 moto2 feito');
  // With finalizarPedidos the open orders end together with the shift. None counts as left to do,
  // and the whole list goes, not only what was finished.
  assert.equal(ver({ ...fechado, finalizarPedidos: true }), '');
  const pagoDepois = pedido('pix', { status: 'Novo', pago: true, forma_pagamento: 'Pagamento automático via PIX' });
  assert.equal(ver({ ...fechado, finalizarPedidos: true }, [pagoDepois]), 'pix');
  // What is entered after its end, or called off then, stays in sight.
  const encerrado = { ...fechado, finalizarPedidos: true, termino: Timestamp.fromMillis(1000) };
  const cancelado = (id: string, ms: number) =>
    pedido(id, { status: 'Cancelado', ultimoPasso: Timestamp.fromMillis(ms) });
  // The shift ended at 1000. What was called off at 999 ended with it, but 1001 is later, and an
  // order that is not Finalizado then keeps the list in sight.
  assert.equal(ver(encerrado, [cancelado('antes', 999)]), '');
  assert.equal(ver(encerrado, [cancelado('depois', 1001)]), 'depois');
  assert.equal(ver(fechado, [pedido('feito', { status: 'Finalizado' })]), '');
  // A paused shift still counts as receiving orders, so even a list with nothing left to do stays.
  assert.equal(ver({ ...fechado, pausado: true }, [pedido('feito', { status: 'Finalizado' })]), 'feito');
});

it('finds orders by name, table, number and kind, whatever the accents', () => {
  const lista = [
    pedido('a', { cliente: { nome: 'João Silva' }, numero: 12 }),
    pedido('b', { cliente: { nome: 'Ana' }, numero: 112, tipo: 'Entregar', st_entrega: 'novoBairro' }),
    pedido('c', { numero: 7, numero_mesa: 12, status: 'Cancelado' }),
  ];
  // The number is matched as part of a text: 12 finds order 12, order 112 and table 12. Kinds are
  // found by their label, so "retirar" also finds the cancelled c, which reads "Era pra retirar".
  // An empty search keeps everything.
  const casos = { joao: 'a', JOÃO: 'a', 12: 'a b c', retirar: 'a c', não: 'b', nao: 'b', '': 'a b c', xyz: '' };
  for (const [texto, achados] of Object.entries(casos))
    assert.equal(ids(pesquisarPedidos(lista, texto)), achados, texto);
});

it('names what becomes, became or would have become of an order', () => {
  // The last two cases differ only in cliente_solicitou: the greater distance is named only when
  // the customer placed the order himself.
  const casos: [Partial<Pedido>, string][] = [
    [{ tipo: 'Levar' }, 'Retirar'],
    [{ tipo: 'Entregar', status: 'Finalizado' }, 'Entregou'],
    [{ tipo: 'Entregar', status: 'Saiu para entrega', entregou: true }, 'Entregou'],
    [{ tipo: 'Consumir', status: 'Finalizado' }, 'Consumiu'],
    [{ tipo: 'Levar', status: 'Rejeitado' }, 'Era pra retirar'],
    [{ tipo: 'Entregar', st_entrega: 'distanciaMaior' }, 'Entrega mais distante'],
    [{ tipo: 'Entregar', st_entrega: 'distanciaMaior', cliente_solicitou: false }, 'Entregar'],
  ];
  for (const [outros, rotulo] of casos) assert.equal(rotuloDoTipo(pedido('p', outros)), rotulo);
});

it('gives a member the kinds of order that he handles, and delivery to all where there are no tables', () => {
  const soMesas = membro('Garçom', []);
  // The member was built for this test alone, so changing him here leaves gerente as he is.
  // Without tiposPedidos, as with gerente, both kinds are open.
  soMesas.permissoes!.tiposPedidos = [{ tipo: 'Consumo', acesso: true }];
  assert.deepEqual(modosDoMembro(soMesas, local()), { delivery: false, consumo: true });
  assert.deepEqual(modosDoMembro(soMesas, local({ consumir: false })), { delivery: true, consumo: true });
  assert.deepEqual(modosDoMembro(gerente, local()), { delivery: true, consumo: true });
});

it('takes a list back to its top only when nobody is reading further down', () => {
  // The arguments are the page reached, the milliseconds since it was asked for and the scroll
  // position. At page 3, 25 seconds are enough to go back from 9000; after 5 seconds the list is
  // only shortened at 1200 and left alone at 9000. Page 2 stays in either case.
  assert.equal(voltarAoInicio(3, 25_000, 9000), 'volta');
  assert.equal(voltarAoInicio(3, 5000, 1200), 'encurta');
  assert.equal(voltarAoInicio(3, 5000, 9000), 'fica');
  assert.equal(voltarAoInicio(2, 25_000, 1200), 'fica');
});
