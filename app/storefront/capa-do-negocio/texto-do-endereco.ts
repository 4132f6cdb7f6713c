import type { Local } from '../../core/business-document/local';

/** The address as customers read it, street and town on a line each; undefined when the business keeps it to itself. */
export function enderecoDivulgado({ endereco, divulgarEndereco }: Partial<Local>): string | undefined {
  if (!endereco?.logradouro || divulgarEndereco === false) return undefined;
  const { logradouro, numero, complemento, bairro, cidade, uf } = endereco;
  const rua = [logradouro, numero && `, ${numero}`, complemento && ` - ${complemento}`, bairro && ` - ${bairro}`];
  const lugar = [cidade && `\n${cidade.trim()}`, uf && `/${uf.trim()}`];
  return [...rua, ...lugar].filter(Boolean).join('');
}
