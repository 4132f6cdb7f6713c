/** A weight or quantity as people read it: 3, or 0,8. */
export function numeroLegivel(valor: number): string {
  return valor.toLocaleString('pt-BR', { maximumFractionDigits: 3 });
}
