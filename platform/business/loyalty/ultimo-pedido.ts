import type { Usuario } from '../../../app/accounts/usuario';
import { StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { Documents, Found } from '../frame/documents';
import type { Data } from '../frame/plain-values';

/** A customer may have begun some orders since his last one, and left them. */
const ULTIMOS = 10;

/** The last order that the customer has placed. */
export function ultimoPedido(
  documents: Documents,
  local: string,
  { uid, id }: Pick<Usuario, 'uid' | 'id'>,
): Found<Pedido> | undefined {
  return buscarUltimo(documents, local, uid ? { 'cliente.uid': uid } : { 'cliente.id': id });
}

/** The last order that names this phone, "(41) 99999-8888". Its customer may have no account. */
export function ultimoPedidoDoCelular(documents: Documents, local: string, celular: string): Found<Pedido> | undefined {
  return buscarUltimo(documents, local, { 'cliente.celular': celular });
}

function buscarUltimo(documents: Documents, local: string, where: Data): Found<Pedido> | undefined {
  const busca = { where, orderBy: 'data_insercao', descending: true, limit: ULTIMOS };
  const pedidos = documents.find<Pedido>(`locais/${local}/pedidos`, busca);
  return pedidos.find(({ status }) => status !== StatusPedido.emCadastro);
}
