import type { Endereco } from '../../../core/business-document/endereco';

/** "Rua das Flores 45, Centro, Curitiba PR 80020090", without the parts that are missing. */
export function rotuloDoEndereco({ logradouro, numero, bairro, cidade, uf, cep }: Endereco): string {
  return [
    logradouro,
    numero && ` ${numero}`,
    bairro && `, ${bairro}`,
    cidade && `, ${cidade}`,
    uf && ` ${uf}`,
    cep && ` ${cep}`,
  ]
    .filter(Boolean)
    .join('');
}

/** An address as it stands on a bill: without its place on the map, and without what only a deliverer needs. */
export function paraCobranca(endereco: Endereco): Partial<Endereco> {
  const { distancia, latitude, longitude, padrao, referencia, ...resto } = endereco;
  const { ibge, sb, ...cobranca } = resto as typeof resto & { ibge?: unknown; sb?: unknown };
  return cobranca;
}
