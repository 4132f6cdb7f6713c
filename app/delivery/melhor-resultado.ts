/*
 * Scores each geocoder result by summing how closely its street, house number and neighbourhood
 * resemble the address, and picks the highest sum.
 */
import type { Endereco } from '../core/business-document/endereco';
import { semelhanca } from '../core/lists/texto-de-busca';
import type { ComponenteDeEndereco, Lugar } from './maps/provedor-mapas';

/** The geocoder's answer that looks most like the address; among equals the first one. */
export function melhorResultado(resultados: Lugar[], endereco: Endereco): Lugar | undefined {
  const pontos = resultados.map(({ address_components }) =>
    address_components.reduce((soma, componente) => soma + semelhancaCom(componente, endereco), 0),
  );
  // For an empty list Math.max gives -Infinity, indexOf gives -1, and the result is undefined.
  return resultados[pontos.indexOf(Math.max(...pontos))];
}

function semelhancaCom({ types, long_name, short_name }: ComponenteDeEndereco, endereco: Endereco): number {
  const { logradouro, numero, bairro } = endereco;
  if (numero && types.includes('street_number')) return semelhanca(short_name, numero);
  // The street is compared by its long and its short name, so it enters the sum twice.
  if (types.includes('route'))
    return semelhanca(long_name, logradouro ?? '') + semelhanca(short_name, logradouro ?? '');
  const ehBairro = types.includes('sublocality_level_1') || types.includes('sublocality');
  return bairro && ehBairro ? semelhanca(long_name, bairro) : 0;
}
