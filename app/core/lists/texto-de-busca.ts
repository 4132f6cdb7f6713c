/** Lower case, without accents: the form in which texts are compared when people search. */
export function normalizar(texto: string): string {
  return texto
    .toLowerCase()
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '');
}

/** Share of letter pairs that two texts have in common (Sørensen–Dice), from 0 to 1. */
export function semelhanca(a: string, b: string): number {
  if (a === b) return 1;
  const [paresDeA, paresDeB] = [pares(a), pares(b)];
  const total = paresDeA.length + paresDeB.length;
  const emComum = paresDeA.filter((par) => {
    const posicao = paresDeB.indexOf(par);
    if (posicao >= 0) paresDeB.splice(posicao, 1);
    return posicao >= 0;
  });
  return total ? (2 * emComum.length) / total : 0;
}

/** Whether two texts are alike at least so much. Most pairs are told apart by their lengths, which is quick. */
export function saoParecidos(a: string, b: string, minimo: number): boolean {
  const [menor, maior] = [Math.min(a.length, b.length) - 1, Math.max(a.length, b.length) - 1];
  return a === b || (2 * menor >= minimo * (menor + maior) && semelhanca(a, b) >= minimo);
}

function pares(texto: string): string[] {
  return Array.from({ length: Math.max(texto.length - 1, 0) }, (_, i) => texto.slice(i, i + 2));
}
