/*
 * Checks which steps an order can take, who may take them, what a step writes and which status
 * survives a save. `podeMover` joins the order's state with the person's rights, `efeitoDe` builds
 * the change without asking whether it is allowed, and `statusAoSalvar` settles between a stored
 * order and a copy.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { PermissaoPedido, type Usuario } from '../accounts/usuario';
import { efeitoDe, movimentos, podeMover, statusAoSalvar, type NomeMovimento, type Pessoa } from './movimentos';
import { novoPedido, StatusPedido, type Pedido, type TipoPedido } from './record/pedido';

/**
 * Starts as a delivery that the customer asked for; a case names only what differs from that.
 */
function pedido(status: StatusPedido, outros: Partial<Pedido> = {}): Pedido {
  return { ...novoPedido(), id: 'p', tipo: 'Entregar', cliente_solicitou: true, status, ...outros };
}

function membro(...pedidos: PermissaoPedido[]): Pessoa {
  const usuario: Usuario = { uid: 'ana', empresa: true, tipo: 'Atendimento', permissoes: { menu: [], pedidos } };
  return { usuario };
}

const cliente: Pessoa = { usuario: { uid: 'rui', tipo: 'Cliente' } };
/**
 * Holds every permission, so what is missing from his steps is held back by the order or belongs
 * to the customer.
 */
const gerente = membro(...Object.values(PermissaoPedido));

/** The steps that this person is offered. */
function passos(umPedido: Pedido, pessoa: Pessoa): NomeMovimento[] {
  // The names come in the order in which `movimentos` declares them, and the expected lists must
  // follow it.
  return (Object.keys(movimentos) as NomeMovimento[]).filter((nome) => podeMover(umPedido, nome, pessoa));
}

it('offers the staff, at each point, the steps that lead on from there', () => {
  // `agendar` and `desistir` appear nowhere, as they carry no permissions and are the customer's.
  // A new order can be finished only at a table, and one awaiting payment only once `pago` is set.
  const casos: [Pedido, NomeMovimento[]][] = [
    [pedido('Em cadastro'), []],
    [pedido('Novo'), ['confirmar', 'rejeitar']],
    [pedido('Novo', { cliente_solicitou: false }), ['confirmar']],
    [pedido('Novo', { tipo: 'Consumir' }), ['confirmar', 'finalizar', 'rejeitar']],
    [pedido('Agendado'), ['cancelar']],
    [pedido('Aguardando pagamento'), ['cancelar']],
    [pedido('Aguardando pagamento', { pago: true }), ['finalizar', 'cancelar']],
    [pedido('Confirmado'), ['produzir', 'entregar', 'finalizar', 'cancelar']],
    [pedido('Confirmado', { tipo: 'Levar' }), ['produzir', 'retirar', 'finalizar', 'cancelar']],
    [pedido('Em andamento', { tipo: 'Consumir' }), ['finalizar', 'cancelar']],
    [pedido('Saiu para entrega'), ['finalizar', 'cancelar']],
    [pedido('Pronto para retirar', { tipo: 'Levar' }), ['finalizar', 'cancelar']],
    [pedido('Cliente quer finalizar', { tipo: 'Consumir' }), ['finalizar', 'cancelar']],
    [pedido('Finalizado', { pago: true }), []],
    [pedido('Cancelado'), []],
    [pedido('Rejeitado'), []],
  ];
  for (const [umPedido, esperados] of casos) assert.deepEqual(passos(umPedido, gerente), esperados, umPedido.status!);
});

it('asks for the permission that belongs to the step', () => {
  const retirada = pedido('Confirmado', { tipo: 'Levar' });
  // Either of two permissions is enough for `retirar`. `confirmar` itself is not offered, since it
  // starts only from 'Novo'.
  assert.deepEqual(passos(retirada, membro('Confirmar')), ['retirar']);
  assert.deepEqual(passos(retirada, membro('Produzir')), ['produzir', 'retirar']);
  assert.deepEqual(passos(pedido('Novo'), membro('Produzir')), []);
});

it('lets a customer give up only what the business has not taken on, and never an order at the table', () => {
  const desiste = (status: StatusPedido, tipo: TipoPedido = 'Levar') =>
    podeMover(pedido(status, { tipo }), 'desistir', cliente);
  assert.deepEqual([desiste('Novo'), desiste('Agendado'), desiste('Confirmado')], [true, true, false]);
  assert.equal(desiste('Novo', 'Consumir'), false);
  // An anonymous person counts as a customer even without a user document.
  assert.equal(podeMover(pedido('Novo'), 'desistir', { usuario: null, anonimo: true }), true);
  // No permission helps the staff here: a step without `permissoes` asks only whether the person
  // is a customer.
  assert.equal(podeMover(pedido('Novo'), 'desistir', gerente), false);
});

it('writes with a step what belongs to it, and nothing else', () => {
  const comLinhas = pedido('Novo', { st_entrega: 'distanciaMaior', produtos: [{ id: 'l' } as never] });
  // The accepted distance is written along with the status. `produtos` is absent, because this
  // step sets no status on the lines.
  assert.deepEqual(efeitoDe('confirmar', comLinhas), { status: 'Confirmado', st_entrega: 'novoOk' });
  // `st_entrega` is left alone although it is still 'distanciaMaior': only `confirmar` settles it.
  // The order is 'Novo', from which `produzir` could not start, so callers have to check that
  // themselves.
  assert.deepEqual(efeitoDe('produzir', comLinhas), { status: 'Em andamento' });
  const linhas = (statusProduto: string) => [{ id: 'l', statusProduto }];
  // The whole list is written, each line with its other fields kept, here the `id`.
  assert.deepEqual(efeitoDe('finalizar', comLinhas), { status: 'Finalizado', produtos: linhas('Pronto') });
  const desistencia = { status: 'Cancelado', produtos: linhas('Cancelado'), cli_cancelou: true };
  assert.deepEqual(efeitoDe('desistir', comLinhas), desistencia);
});

it('never takes an order back when an old copy of it is saved', () => {
  // Over a draft the copy's status is taken as it is, even 'Em andamento'. Between two statuses
  // that are still the customer's the copy wins too; once the business has confirmed, the stored
  // one stays.
  const casos: [guardado: StatusPedido, copia: StatusPedido, fica: StatusPedido][] = [
    ['Em cadastro', 'Novo', 'Novo'],
    ['Em cadastro', 'Em andamento', 'Em andamento'],
    ['Novo', 'Agendado', 'Agendado'],
    ['Confirmado', 'Novo', 'Confirmado'],
    ['Em andamento', 'Confirmado', 'Em andamento'],
  ];
  for (const [guardado, copia, fica] of casos) {
    assert.equal(statusAoSalvar(pedido(guardado), pedido(copia)), fica, `${guardado} <- ${copia}`);
  }
  // Both statuses are the customer's, so the copy would win if the order were not paid: a stale
  // copy must not ask for the payment again.
  assert.equal(statusAoSalvar(pedido('Novo', { pago: true }), pedido('Aguardando pagamento')), 'Novo');
});
