/** Kilometres as people read them: "3,0". */
export function distanciaLegivel(km: number): string {
  return km.toLocaleString('pt-BR', { minimumFractionDigits: 1, maximumFractionDigits: 1 });
}
