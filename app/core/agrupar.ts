/** The items by what they have in common, each group in their order. Older phones lack `Map.groupBy`. */
export function agrupar<T, Chave>(itens: Iterable<T>, chaveDe: (item: T) => Chave): Map<Chave, T[]> {
  const grupos = new Map<Chave, T[]>();
  for (const item of itens) {
    const chave = chaveDe(item);
    const grupo = grupos.get(chave);
    if (grupo) grupo.push(item);
    else grupos.set(chave, [item]);
  }
  return grupos;
}
