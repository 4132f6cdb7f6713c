import type { Endereco } from '../core/business-document/endereco';

const KM_POR_GRAU = 111.2;

type Lugar = Pick<Endereco, 'latitude' | 'longitude'> | null | undefined;

/** How far two places are from each other in km, as the crow flies; undefined while one was not found on the map. */
export function linhaReta(de: Lugar, ate: Lugar): number | undefined {
  if (!de?.latitude || !de.longitude || !ate?.latitude || !ate.longitude) return undefined;
  const norte = ate.latitude - de.latitude;
  const leste = (ate.longitude - de.longitude) * Math.cos((de.latitude * Math.PI) / 180);
  return Math.hypot(norte, leste) * KM_POR_GRAU;
}
