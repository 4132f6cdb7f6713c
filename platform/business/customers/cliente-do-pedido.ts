import type { Usuario } from '../../../app/accounts/usuario';
import { chaveDoCliente } from '../../../app/orders/record/chave-do-cliente';
import type { ClientePedido } from '../../../app/orders/record/pedido';
import type { Documents } from '../frame/documents';
import type { Stored } from '../frame/plain-values';

/** A customer with the key of his document, which he cannot change. */
export type ClienteGuardado = Stored<Usuario> & { chave: string };

/** Whoever was signed in when he ordered, as the business knows him; one whom the staff has entered goes by his `id`. */
export function clienteDoPedido(
  documents: Documents,
  local: string,
  cliente: ClientePedido | null | undefined,
): ClienteGuardado | undefined {
  const chave = chaveDoCliente(cliente);
  const usuario = chave ? documents.get<Usuario>(`locais/${local}/usuarios/${chave}`) : undefined;
  return usuario && { ...usuario, chave: chave! };
}
