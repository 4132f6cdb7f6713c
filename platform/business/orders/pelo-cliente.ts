import { StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { Equipe } from '../accounts/equipe';
import type { DocumentChange } from '../frame/document-change';
import { semResposta } from './com-a-loja';

/**
 * Whether an order is changed by its customer, and not by the staff at work. A member who has ordered for himself in the
 * app is one until the business takes the order on.
 */
export function peloCliente(
  equipe: Equipe,
  { before, after, byClient, local, uid }: DocumentChange<Pick<Pedido, 'status' | 'cliente' | 'cliente_solicitou'>>,
): boolean {
  if (!byClient || !after) return false;
  if (!equipe.membro(local, uid)) return true;
  const daApp = (before ?? after).cliente_solicitou && (before ?? after).cliente?.uid === uid;
  const aindaDele = semResposta(after) || after.status === StatusPedido.cancelado;
  return Boolean(daApp) && aindaDele && semResposta(before ?? after);
}

/** Whether the staff changes an order, or deletes it, at work. */
export function pelaEquipe(equipe: Equipe, change: Parameters<typeof peloCliente>[1]): boolean {
  return change.byClient && !peloCliente(equipe, change);
}
