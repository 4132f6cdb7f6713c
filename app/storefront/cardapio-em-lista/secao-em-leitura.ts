/** Of sections in their order, the one that somebody is reading: the last that has begun above `linha`. */
export function secaoEmLeitura(
  secoes: { id: string; topo: number }[],
  linha: number,
  noFim: boolean,
): string | undefined {
  // Short sections at the end never get up to the line.
  const ultima = secoes.at(-1);
  if (noFim && ultima && ultima.topo >= linha) return ultima.id;
  return (secoes.findLast(({ topo }) => topo <= linha + 1) ?? secoes[0])?.id;
}
