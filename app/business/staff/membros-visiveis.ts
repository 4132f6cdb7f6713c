import { ContaEspecial } from '../../accounts/conta-especial';
import type { Usuario } from '../../accounts/usuario';
import { porNome } from '../../core/por-nome';

/** The staff as a person may see it, by name. The accounts of whoever runs the platform show only to each other. */
export function membrosVisiveis<T extends Usuario>(
  membros: T[],
  quem: Pick<Usuario, 'email' | 'administrador'> | null | undefined,
  { administrador, suporte } = ContaEspecial,
): T[] {
  const daPlataforma = [administrador, suporte].filter(Boolean);
  const ve = (email: string) =>
    daPlataforma.includes(quem?.email ?? '') && (email !== administrador || quem?.administrador === true);
  return membros.filter(({ email }) => !email || !daPlataforma.includes(email) || ve(email)).toSorted(porNome);
}
