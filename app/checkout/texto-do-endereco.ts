import type { Endereco } from '../core/business-document/endereco';

/** An address in one line, as its owner recognises it: "Rua das Flores 45 - Ap 2, Centro". */
export function textoDoEndereco({ logradouro, numero, complemento, bairro }: Partial<Endereco>): string {
  const rua = [logradouro?.trim(), numero].filter(Boolean).join(' ');
  return [rua, complemento?.trim() && ` - ${complemento.trim()}`, bairro && `, ${bairro}`].filter(Boolean).join('');
}
