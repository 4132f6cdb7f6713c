import type { Usuario } from '../../../../app/accounts/usuario';
import { celularDe } from '../../accounts/link-do-whatsapp';
import type { Documents, Found } from '../../frame/documents';

/** Somebody who writes to the business, or whom it writes to. */
export interface Contato {
  local: string;
  /** Area code and number, digits only. */
  wpp: string;
  /** As he calls himself on WhatsApp. */
  nome: string;
}

export function clienteDe(documents: Documents, { local, wpp }: Contato): Found<Usuario> | undefined {
  const where = { celular: celularDe(wpp), tipo: 'Cliente' };
  return documents.find<Usuario>(`locais/${local}/usuarios`, { where, limit: 1 })[0];
}
