import type { Usuario } from '../accounts/usuario';

/** Anybody can type a number into his account. Whom the staff has entered it has asked for his. */
export function temEsseCelular({ uid, celularConfirmado }: Usuario): boolean {
  return !uid || Boolean(celularConfirmado);
}

/**
 * Whether the business knows somebody by more than what he says of himself. What he has ordered under another number does
 * not tell whose the new one is.
 */
export function clienteConhecido(cliente: Usuario): boolean {
  return temEsseCelular(cliente) || Boolean(cliente.qntPedidos && !cliente.celularNovo);
}

/** Whoever gives credit to a name in the register, or writes down an address, sees whose number stands there. */
export function celularDito(cliente: Usuario): string | null | undefined {
  const { celular } = cliente;
  return celular && !clienteConhecido(cliente) ? `${celular} (não confirmado)` : celular;
}
