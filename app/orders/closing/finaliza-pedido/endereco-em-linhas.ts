import type { Endereco } from '../../../core/business-document/endereco';

/** "Rua das Flores, 45 - Apto 3 - Centro", and below it "Curitiba/PR". */
export function enderecoEmLinhas({ logradouro, numero, complemento, bairro, cidade, uf }: Partial<Endereco>): string {
  return [
    logradouro,
    numero && `, ${numero}`,
    complemento && ` - ${complemento}`,
    bairro && ` - ${bairro}`,
    cidade && `\n${cidade.trim()}`,
    uf && `/${uf.trim()}`,
  ]
    .filter(Boolean)
    .join('');
}
