import { ModoPedido, type Usuario } from '../../../accounts/usuario';
import type { Local } from '../../../core/business-document/local';

/** Nobody eats there. */
export function semMesas(local: Local | null | undefined): boolean {
  return Boolean(local?.config && !local.config.consumir);
}

/** The kinds of order that a member of the staff cuidaDe. Until something else is said, all of them. */
export function modosDoMembro(
  usuario: Usuario | null | undefined,
  local: Local | null | undefined,
): { delivery: boolean; consumo: boolean } {
  const permissoes = usuario?.permissoes;
  const cuidaDe = (modo: ModoPedido) => {
    const tipos = permissoes?.tiposPedidos;
    return Boolean(permissoes) && (!tipos || tipos.some(({ tipo, acesso }) => tipo === modo && acesso !== false));
  };
  return { delivery: semMesas(local) || cuidaDe(ModoPedido.delivery), consumo: cuidaDe(ModoPedido.consumo) };
}
