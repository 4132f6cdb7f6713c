import { enderecoEmLinhas } from './endereco-em-linhas';
import type { Local } from './local';

/** The address as customers read it, street and town on a line each; undefined when the business keeps it to itself. */
export function enderecoDivulgado({ endereco, divulgarEndereco }: Partial<Local>): string | undefined {
  if (!endereco?.logradouro || divulgarEndereco === false) return undefined;
  return enderecoEmLinhas({ ...endereco, referencia: null }).join('\n');
}
