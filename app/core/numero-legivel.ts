/** A weight, distance or quantity as people read it: 3, or 0,8. */
export function numeroLegivel(valor: number, casas = 3): string {
  return valor.toLocaleString('pt-BR', { maximumFractionDigits: casas });
}
