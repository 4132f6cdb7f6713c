import type { Endereco } from '../core/business-document/endereco';

const MEMBROS = ['logradouro', 'numero', 'complemento', 'referencia', 'bairro', 'cidade', 'uf', 'cep'] as const;

/** Whether two records name the same door, whatever is remembered about the way to it. */
export function mesmoEndereco(a: Endereco | null | undefined, b: Endereco | null | undefined): boolean {
  return Boolean(a && b) && MEMBROS.every((membro) => (a![membro] || null) === (b![membro] || null));
}
