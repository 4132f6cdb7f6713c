import { StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { Equipe } from '../accounts/equipe';
import type { DocumentChange } from '../frame/document-change';

const DO_CLIENTE: (string | null)[] = [
  StatusPedido.emCadastro,
  StatusPedido.novo,
  StatusPedido.agendado,
  StatusPedido.aguardandoPagamento,
];

/** Whether an order is changed by its customer, and not by the staff at work. A member who orders for himself is one. */
export function peloCliente(
  equipe: Equipe,
  { after, byClient, local, uid }: DocumentChange<Pick<Pedido, 'status' | 'cliente'>>,
): boolean {
  if (!byClient || !after) return false;
  return !equipe.membro(local, uid) || (after.cliente?.uid === uid && DO_CLIENTE.includes(after.status));
}
