/** Splits a whole amount by weight into whole parts. Nothing is lost in the rounding. */
export function repartir(valor: number, pesos: number[]): number[] {
  const total = pesos.reduce((soma, peso) => soma + peso, 0);
  let peso = 0;
  let dado = 0;
  return pesos.map((parte) => {
    peso += parte;
    const antes = dado;
    dado = total ? Math.round((valor * peso) / total) : 0;
    return dado - antes;
  });
}
