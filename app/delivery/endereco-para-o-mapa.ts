import type { Endereco } from '../core/business-document/endereco';

/** An address as the geocoder is asked for it: "Rua das Flores 45 - Centro, Curitiba - PR, 80020090, Brasil". */
export function enderecoParaOMapa({ logradouro, numero, bairro, cidade, uf, cep }: Endereco): string {
  const partes = [
    logradouro,
    numero && ` ${numero}`,
    bairro && ` - ${bairro}`,
    cidade && `, ${cidade}`,
    uf && (cidade ? ` - ${uf}` : `, ${uf}`),
    cep && `, ${cep}`,
    ', Brasil',
  ];
  return partes.filter(Boolean).join('').trim();
}
