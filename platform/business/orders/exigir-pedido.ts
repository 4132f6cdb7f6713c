import type { Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import { isId, Refusal, type ApiContext } from '../frame/api';
import type { Found } from '../frame/documents';

/** The stored order. Refuses a caller who is neither its customer nor on the staff. */
export function exigirPedido(
  { documents, equipe }: Pick<Business, 'documents' | 'equipe'>,
  c: ApiContext,
  local: string,
  id: unknown,
): Found<Pedido> {
  const uid = c.get('uid');
  if (uid && isId(id)) {
    const pedido = documents.get<Pedido>(`locais/${local}/pedidos/${id}`);
    if (pedido && (pedido.cliente?.uid === uid || equipe.membro(local, uid))) return { ...pedido, id };
  }
  throw new Refusal(uid ? 404 : 401, 'Pedido não encontrado.');
}
