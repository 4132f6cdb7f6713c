import type { FaixaKm, TaxaPorKm } from '../core/business-document/taxa-por-km';
import { decimal, numero } from '../core/dinheiro';

/** The fee in reais for a route of so many km. */
export function taxaDaDistancia(km: number, taxaPorKm: TaxaPorKm | null | undefined): number {
  if (!km || !taxaPorKm) return 0;
  const { calculoPorFaixaKm, faixas, valorPorKm, isArredondar } = taxaPorKm;
  const calculado =
    calculoPorFaixaKm && faixas?.length ? valorPelasFaixas(km, faixas, numero(valorPorKm)) : numero(valorPorKm) * km;
  // Whoever looks after the fees gives no discount on the food with one below zero.
  const valor = Math.max(calculado, 0);
  // 10.5 may be stored as slightly less, and halves go up.
  return isArredondar ? Math.round(decimal(valor, 6)) : decimal(valor);
}

/** The first band that holds the distance; else the band before it plus the price of each km beyond its end. */
function valorPelasFaixas(km: number, faixas: FaixaKm[], valorPorKm: number): number {
  const comecadas = faixas
    .toSorted((a, b) => numero(a.inicio) - numero(b.inicio))
    .filter(({ inicio }) => numero(inicio) <= km);
  const faixa = comecadas.find(({ termino }) => km <= numero(termino));
  if (faixa) return numero(faixa.valor);
  const anterior = comecadas.at(-1);
  return anterior ? numero(anterior.valor) + valorPorKm * (km - numero(anterior.termino)) : 0;
}
