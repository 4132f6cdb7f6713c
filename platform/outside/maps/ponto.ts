export interface Ponto {
  lat: number;
  lng: number;
}

/** Metres per degree around the demonstration shop, near enough for a town. */
const METROS_LAT = 111_320;
const METROS_LNG = 100_500;

export function mover({ lat, lng }: Ponto, leste: number, norte: number): Ponto {
  return { lat: arredondar(lat + norte / METROS_LAT), lng: arredondar(lng + leste / METROS_LNG) };
}

/** How many metres lie between two points, to the east and to the north. */
export function medir(de: Ponto, ate: Ponto): { leste: number; norte: number } {
  return { leste: (ate.lng - de.lng) * METROS_LNG, norte: (ate.lat - de.lat) * METROS_LAT };
}

/** Reads "-25.4296,-49.2719"; undefined for anything else. */
export function lerPonto(texto: string | undefined): Ponto | undefined {
  const [lat, lng, ...resto] = (texto ?? '').split(',').map((parte) => (parte.trim() ? Number(parte) : Number.NaN));
  return resto.length || !Number.isFinite(lat) || !Number.isFinite(lng) ? undefined : { lat, lng };
}

function arredondar(graus: number): number {
  return Number(graus.toFixed(6));
}
