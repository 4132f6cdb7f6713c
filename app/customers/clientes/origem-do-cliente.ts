import type { TagCadastro, Usuario } from '../../accounts/usuario';

const ORIGENS: Record<TagCadastro, string> = {
  botWpp: 'Bot WhatsApp',
  celular: 'Celular',
  email: 'E-mail',
  google: 'Google',
};

/** How the customer came into the register; undefined where nobody knows. */
export function origemDoCliente({ id, tag }: Usuario): string | undefined {
  if (id) return 'Cadastro manual';
  return tag ? ORIGENS[tag] : undefined;
}
