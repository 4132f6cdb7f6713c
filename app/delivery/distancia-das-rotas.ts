import type { TaxaPorKm } from '../core/business-document/taxa-por-km';

/**
 * The distance in km that counts for the fee: of the shortest route, or of the one that the map service proposes first.
 * The lengths come in metres. Undefined when nothing usable was measured.
 */
export function distanciaDasRotas(metros: number[], configRota: TaxaPorKm['configRota']): number | undefined {
  const medidas = configRota === 'padrao' ? metros.slice(0, 1) : metros;
  const validas = medidas.filter((medida) => medida >= 1);
  return validas.length ? Math.min(...validas) / 1000 : undefined;
}
