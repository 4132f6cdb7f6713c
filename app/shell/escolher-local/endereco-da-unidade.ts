import type { Endereco } from '../../core/business-document/endereco';

/** Where a unit is, for people who choose between several: street, town and landmark, a line each. */
export function enderecoDaUnidade(endereco: Partial<Endereco> | null | undefined): string | undefined {
  if (!endereco?.logradouro && !endereco?.bairro) return undefined;
  const { logradouro, numero, complemento, bairro, cidade, uf, referencia } = endereco;
  const rua = juntar(', ', logradouro, numero);
  return juntar('\n', juntar(' - ', rua, complemento, bairro), juntar('/', cidade?.trim(), uf?.trim()), referencia);
}

function juntar(separador: string, ...partes: (string | null | undefined)[]): string {
  return partes.filter(Boolean).join(separador);
}
