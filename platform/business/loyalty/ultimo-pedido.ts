import type { Usuario } from '../../../app/accounts/usuario';
import type { Pedido } from '../../../app/orders/pedido';
import type { Documents, Found } from '../frame/documents';

/** A customer may have begun some orders since his last one, and left them. */
const ULTIMOS = 10;

/** The last order that the customer has placed. */
export function ultimoPedido(
  documents: Documents,
  local: string,
  { uid, id }: Pick<Usuario, 'uid' | 'id'>,
): Found<Pedido> | undefined {
  const where = uid ? { 'cliente.uid': uid } : { 'cliente.id': id };
  const busca = { where, orderBy: 'data_insercao', descending: true, limit: ULTIMOS };
  const pedidos = documents.find<Pedido>(`locais/${local}/pedidos`, busca);
  return pedidos.find(({ status }) => status !== 'Em cadastro');
}
