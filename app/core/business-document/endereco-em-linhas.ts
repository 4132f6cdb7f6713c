import type { Endereco } from './endereco';

/** "Rua das Flores, 45 - Apto 3 - Centro", "Curitiba/PR" and how to find the door, each if it is known. */
export function enderecoEmLinhas(endereco: Partial<Endereco>): string[] {
  const { logradouro, numero, complemento, bairro, cidade, uf, referencia } = endereco;
  const rua = juntar(' - ', juntar(', ', logradouro, numero), complemento, bairro);
  return [rua, juntar('/', cidade, uf), juntar('', referencia)].filter(Boolean);
}

function juntar(separador: string, ...partes: (string | null | undefined)[]): string {
  return partes
    .map((parte) => String(parte ?? '').trim())
    .filter(Boolean)
    .join(separador);
}
