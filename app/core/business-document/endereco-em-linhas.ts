import type { Endereco } from './endereco';

/** "Rua das Flores, 45 - Apto 3 - Centro", "Curitiba/PR" and how to find the door, each if it is known. */
export function enderecoEmLinhas(endereco: Partial<Endereco>): string[] {
  const { logradouro, numero, complemento, bairro, cidade, uf, referencia } = endereco;
  const rua = juntar(' - ', juntar(', ', logradouro, numero), complemento, bairro);
  return [rua, juntar('/', cidade, uf), juntar('', referencia)].filter(Boolean);
}

/** "Rua das Flores, 45 - Apto 3 - Centro": enough to tell the addresses of one person or business apart. */
export function enderecoEmTexto(endereco: Partial<Endereco>): string {
  return enderecoEmLinhas(endereco)[0] ?? '';
}

function juntar(separador: string, ...partes: (string | null | undefined)[]): string {
  return partes
    .map((parte) => String(parte ?? '').trim())
    .filter(Boolean)
    .join(separador);
}
