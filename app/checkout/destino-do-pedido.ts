import { StatusPedido, type Pedido, type VagaDoPedido } from '../orders/record/pedido';

type Agendado = Pick<Pedido, 'agendado' | 'agendamento'>;
/** The same as far as it decides about the day, in the app and in the back end. */
type Marcado = Pick<Pedido, 'agendado'> & { agendamento?: { id?: string } | null };

/**
 * Where an order goes when it is placed. One for a slot of the running shift goes to the kitchen at once, with its slot;
 * one for another day waits. Only the slots of the running shift have an id.
 */
export function destinoDoPedido({
  agendado,
  agendamento,
}: Marcado): typeof StatusPedido.novo | typeof StatusPedido.agendado {
  return agendado && agendamento && !agendamento.id ? StatusPedido.agendado : StatusPedido.novo;
}

/** The slot as it is stored: booked when it belongs to another day, and none when the customer wants it now. */
export function vagaReservada(pedido: Agendado): VagaDoPedido | null {
  if (!pedido.agendado || !pedido.agendamento) return null;
  return destinoDoPedido(pedido) === StatusPedido.agendado
    ? { ...pedido.agendamento, agendamento: true }
    : pedido.agendamento;
}

/** What changes in an order when it is placed. */
export function aoColocar(pedido: Agendado): Pick<Pedido, 'status' | 'agendamento'> {
  return { status: destinoDoPedido(pedido), agendamento: vagaReservada(pedido) };
}

/** What an order becomes as soon as its automatic PIX is paid. */
export function destinoDepoisDoPix(pedido: Marcado): Pick<Pedido, 'pendenteNovo' | 'pendenteAgendamento'> {
  const depois = destinoDoPedido(pedido) === StatusPedido.agendado;
  return { pendenteNovo: !depois, pendenteAgendamento: depois };
}
