import type { Mesa } from '../mesa';

export const MAXIMO_DE_MESAS = 100;

/** What has been changed on the screen and is not stored yet. */
export interface Ajustes {
  novas: Mesa[];
  /** Tables that were switched on or off, by their ids. */
  ligadas: Record<string, boolean>;
}

/** The tables as they will be stored, by number. A new one that somebody else has stored meanwhile is not new any more. */
export function comAjustes(guardadas: Mesa[], { novas, ligadas }: Ajustes): Mesa[] {
  const faltam = novas.filter(({ numero }) => !guardadas.some((mesa) => mesa.numero === numero));
  return [...guardadas, ...faltam]
    .map((mesa) => ({ ...mesa, on: ligadas[mesa.id] ?? mesa.on }))
    .toSorted((a, b) => a.numero - b.numero);
}

/** The numbers up to `quantidade` for which there is no table. */
export function numerosQueFaltam(mesas: Mesa[], quantidade: number): number[] {
  const numeros = Array.from({ length: quantidade }, (_, i) => i + 1);
  return numeros.filter((numero) => !mesas.some((mesa) => mesa.numero === numero));
}

/** What is not stored as it stands in the list. */
export function alteradas(mesas: Mesa[], guardadas: Mesa[]): Mesa[] {
  return mesas.filter(({ id, on }) => guardadas.find((mesa) => mesa.id === id)?.on !== on);
}
