import { isDeepStrictEqual } from 'node:util';
import { destinoDoPedido } from '../../../app/checkout/destino-do-pedido';
import type { Agendamento } from '../../../app/orders/agendamento';
import { SEM_VENDA, StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import type { Stored } from '../frame/plain-values';
import { pelaEquipe } from '../orders/pelo-cliente';

/** The staff finds the orders of other days by their bookings, so each order has one that says the same as it does. */
export function agendamentos({ documents, duties, equipe }: Business): void {
  // Only its customer chooses another day. What the kitchen has made today nobody would ask to be paid for next year.
  duties.keep<Pedido>('pedidos', ['agendado', 'agendamento', 'previsao'], (change) => {
    const { before, after } = change;
    return Boolean(before && after && paraOutroDia(after)) && pelaEquipe(equipe, change);
  });

  duties.follow<Pedido>('pedidos', ({ before, after, id, local }) => {
    if (before?.agendado || after?.agendado) acompanhar(local, id, after);
  });

  // Apps book and free a slot beside their order. Whatever they write there, the order decides.
  duties.follow<Agendamento>('agendamentos', ({ before, after, byClient, local }) => {
    // Also the one that a booking has stood for until now.
    for (const pedidoId of byClient ? new Set([before?.pedidoId, after?.pedidoId]) : []) {
      if (pedidoId) acompanhar(local, pedidoId, documents.get<Pedido>(`locais/${local}/pedidos/${pedidoId}`));
    }
  });

  function acompanhar(local: string, pedidoId: string, pedido: Stored<Pedido> | undefined): void {
    const colecao = `locais/${local}/agendamentos`;
    const atuais = documents.find<Agendamento>(colecao, { where: { pedidoId } });
    const { inicio, termino } = (pedido && vagaDeOutroDia(pedido)) || {};
    for (const { id } of inicio ? atuais.slice(1) : atuais) documents.remove(`${colecao}/${id}`);
    const [atual] = atuais;
    if (!inicio || isDeepStrictEqual([atual?.inicio, atual?.termino], [inicio, termino])) return;
    documents.set(`${colecao}/${atual?.id ?? pedidoId}`, { inicio, termino, pedidoId });
  }
}

export function vagaDeOutroDia(pedido: Stored<Pedido>): Stored<Pedido>['agendamento'] {
  const { status, agendamento } = pedido;
  const colocado = status !== StatusPedido.emCadastro && !SEM_VENDA.includes(status);
  return colocado && paraOutroDia(pedido) ? agendamento : null;
}

function paraOutroDia(pedido: Stored<Pedido>): boolean {
  return destinoDoPedido(pedido) === StatusPedido.agendado;
}
