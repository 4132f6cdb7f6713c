import { medir, mover, type Ponto } from './ponto';
import { BAIRROS, TRECHOS, type Trecho } from './ruas';

/** A place in the form in which map services tell it. */
export interface Lugar {
  place_id: string;
  formatted_address: string;
  address_components: { long_name: string; short_name: string; types: string[] }[];
  geometry: { location: Ponto };
}

const ESTADOS: Record<string, string> = { PR: 'Paraná' };

/** A house on a street, or the street as a whole, which is shown at its middle. */
export function lugarNaRua(trecho: Trecho, numero?: number): Lugar {
  const { logradouro, bairro, cidade, uf, cep, metros } = trecho;
  const cepComHifen = `${cep.slice(0, 5)}-${cep.slice(5)}`;
  const casa = numero ? [componente(String(numero), 'street_number')] : [];
  return {
    place_id: [cep, numero].filter(Boolean).join('.'),
    formatted_address: `${logradouro}${numero ? `, ${numero}` : ''} - ${bairro}, ${cidade} - ${uf}, ${cepComHifen}, Brasil`,
    address_components: [
      ...casa,
      componente(logradouro, 'route'),
      ...componentesDoBairro(bairro, cidade, uf),
      componente(cepComHifen, 'postal_code'),
    ],
    geometry: { location: pontoDaRua(trecho, Math.min(numero ?? metros / 2, metros)) },
  };
}

export function lugarDoBairro({ nome, cidade, uf, centro }: (typeof BAIRROS)[number]): Lugar {
  return {
    place_id: `${nome}.${cidade}`,
    formatted_address: `${nome}, ${cidade} - ${uf}, Brasil`,
    address_components: componentesDoBairro(nome, cidade, uf),
    geometry: { location: centro },
  };
}

/** The house closest to a point; undefined more than a kilometre from all streets. */
export function lugarNoPonto(ponto: Ponto): Lugar | undefined {
  const perto = TRECHOS.map((trecho) => {
    const { leste, norte } = medir(trecho.inicio, ponto);
    const [aoLongo, aoLado] = trecho.paraLeste ? [leste, norte] : [norte, leste];
    const naRua = Math.max(0, Math.min(trecho.metros, aoLongo));
    return { trecho, naRua, distancia: Math.hypot(aoLongo - naRua, aoLado) };
  }).reduce((melhor, atual) => (atual.distancia < melhor.distancia ? atual : melhor));
  return perto.distancia <= 1000 ? lugarNaRua(perto.trecho, Math.max(1, Math.round(perto.naRua))) : undefined;
}

function pontoDaRua({ inicio, paraLeste }: Trecho, metros: number): Ponto {
  return mover(inicio, paraLeste ? metros : 0, paraLeste ? 0 : metros);
}

function componentesDoBairro(bairro: string, cidade: string, uf: string) {
  return [
    componente(bairro, 'political', 'sublocality', 'sublocality_level_1'),
    componente(cidade, 'administrative_area_level_2', 'political'),
    { long_name: ESTADOS[uf] ?? uf, short_name: uf, types: ['administrative_area_level_1', 'political'] },
    { long_name: 'Brasil', short_name: 'BR', types: ['country', 'political'] },
  ];
}

function componente(nome: string, ...types: string[]) {
  return { long_name: nome, short_name: nome, types };
}
