import { celularDoWhatsApp } from '../../../../app/accounts/contato-whatsapp';
import type { Usuario } from '../../../../app/accounts/usuario';
import type { Pedido } from '../../../../app/orders/record/pedido';
import type { Documents, Found } from '../../frame/documents';
import { ultimoPedido, ultimoPedidoDoCelular } from '../ultimo-pedido';

/** Somebody who writes to the business, or whom it writes to. */
export interface Contato {
  local: string;
  /** Area code and number, digits only. */
  wpp: string;
  /** As he calls himself on WhatsApp. */
  nome: string;
}

export function clienteDe(documents: Documents, { local, wpp }: Contato): Found<Usuario> | undefined {
  const where = { celular: celularDoWhatsApp(wpp), tipo: 'Cliente' };
  return documents.find<Usuario>(`locais/${local}/usuarios`, { where, limit: 1 })[0];
}

/** His last order, also when he ordered without an account or by telephone. */
export function pedidoDe(documents: Documents, contato: Contato): Found<Pedido> | undefined {
  const { local, wpp } = contato;
  const cliente = clienteDe(documents, contato);
  const pedidos = [
    ultimoPedidoDoCelular(documents, local, celularDoWhatsApp(wpp)),
    cliente && ultimoPedido(documents, local, cliente),
  ];
  const quando = (pedido?: Found<Pedido>) => pedido?.data_insercao?.getTime() ?? 0;
  return pedidos.toSorted((a, b) => quando(b) - quando(a)).find((pedido) => pedido);
}
