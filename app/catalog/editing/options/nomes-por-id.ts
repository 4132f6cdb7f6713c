import { porNome } from '../../../core/por-nome';
/** By each id that `ids` gives for a record: the names of those records, sorted. */
export function nomesPorId<T extends { nome: string }>(
  registros: T[] | undefined,
  ids: (registro: T) => string[],
): ReadonlyMap<string, string[]> {
  const nomes = new Map<string, string[]>();
  for (const registro of (registros ?? []).toSorted(porNome)) {
    for (const id of new Set(ids(registro))) nomes.set(id, [...(nomes.get(id) ?? []), registro.nome]);
  }
  return nomes;
}
