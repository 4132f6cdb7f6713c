import type { Endereco } from '../core/business-document/endereco';

/** What says where an address lies, and so what it costs to go there. */
const DO_LUGAR = ['logradouro', 'numero', 'bairro', 'cidade', 'uf', 'cep'] as const;
const MEMBROS = [...DO_LUGAR, 'complemento', 'referencia'] as const;

/** Whether two records name the same door, whatever is remembered about the way to it. */
export function mesmoEndereco(a: Endereco | null | undefined, b: Endereco | null | undefined): boolean {
  return Boolean(a && b) && chaveDoEndereco(a!) === chaveDoEndereco(b!);
}

/** Whether two records lie at the same place, whatever is said about the door there. */
export function mesmoLugar(a: Endereco | null | undefined, b: Endereco | null | undefined): boolean {
  return Boolean(a && b) && DO_LUGAR.every((membro) => (a![membro] || null) === (b![membro] || null));
}

/** The same text for the same door. */
export function chaveDoEndereco(endereco: Endereco): string {
  return JSON.stringify(MEMBROS.map((membro) => endereco[membro] || null));
}
