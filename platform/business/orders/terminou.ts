import { SEM_VENDA, StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { DocumentChange } from '../frame/document-change';

const { finalizado, novo } = StatusPedido;

/** Whether a change finishes the order. */
export function terminou<Depois extends Pick<Pedido, 'status'>>(
  before: Pick<Pedido, 'status'> | undefined,
  after: Depois | undefined,
): after is Depois & { status: typeof finalizado } {
  return after?.status === finalizado && before?.status !== finalizado;
}

/** Whether a change calls the order off, or refuses it. */
export function interrompeu(before: Pick<Pedido, 'status'> | undefined, after: Pick<Pedido, 'status'>): boolean {
  return after.status !== before?.status && SEM_VENDA.includes(after.status);
}

/** Whether the end of its shift has finished what nobody has taken on, printed or paid for: perhaps nobody has eaten it either. */
export function terminouSozinho({ before, byClient }: Pick<DocumentChange<Pedido>, 'before' | 'byClient'>): boolean {
  return !byClient && before?.status === novo && !before.pago && !before.impresso;
}
