import type { Usuario } from './usuario';

/**
 * Whoever runs the platform, as set when the app is built: the e-mail addresses of his two accounts, which a business's
 * staff list does not show, and the domain of his own staff's addresses.
 */
export const ContaEspecial = { suporte: '', administrador: '', dominio: '' };

/** Why the person may not give a member of the staff this address; undefined when he may. */
export function recusaDoEmail(
  email: string,
  quem: Pick<Usuario, 'email' | 'administrador' | 'kelbo'> | null | undefined,
  { dominio } = ContaEspecial,
): string | undefined {
  const reservado = dominio && email.toLowerCase().includes(`@${dominio.toLowerCase()}`);
  if (!reservado || email === quem?.email || quem?.administrador) return undefined;
  return quem?.kelbo
    ? `Apenas o usuário administrador do Varu pode criar/atualizar usuários com endereço "${dominio}"`
    : `Não é possível criar/atualizar usuário com o endereço "${dominio}", tente com outro e-mail."`;
}
