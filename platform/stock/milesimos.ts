/** Quantities are added up and compared in whole thousandths: 0.1 + 0.2 kg are 0.3 kg here. */
export function emMilesimos(quantidade: number): number {
  return Math.round(quantidade * 1000);
}
