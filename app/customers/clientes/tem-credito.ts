import type { Usuario } from '../../accounts/usuario';

/** Whether the staff sells to him on credit: somebody has said so, or has done it and nobody has forbidden it since. */
export function temCredito({ permiteVendaPrazo, quemLiberouPrazo }: Usuario): boolean {
  return permiteVendaPrazo ?? Boolean(quemLiberouPrazo);
}
