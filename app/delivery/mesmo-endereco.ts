import type { Endereco } from '../core/business-document/endereco';

const MEMBROS = ['logradouro', 'numero', 'complemento', 'referencia', 'bairro', 'cidade', 'uf', 'cep'] as const;

/** Whether two records name the same door, whatever is remembered about the way to it. */
export function mesmoEndereco(a: Endereco | null | undefined, b: Endereco | null | undefined): boolean {
  return Boolean(a && b) && chaveDoEndereco(a!) === chaveDoEndereco(b!);
}

/** The same text for the same door. */
export function chaveDoEndereco(endereco: Endereco): string {
  return JSON.stringify(MEMBROS.map((membro) => endereco[membro] || null));
}
