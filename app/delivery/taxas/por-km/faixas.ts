import type { FaixaKm, TaxaPorKm } from '../../../core/business-document/taxa-por-km';
import { numero } from '../../../core/dinheiro';

type Limites = Pick<FaixaKm, 'inicio' | 'termino'>;

/** A start may not lie inside a band that stands before it in the table. Empty fields and 0 are not compared. */
export function inicioSobrepoe(faixas: Limites[], i: number): boolean {
  const inicio = numero(faixas[i]!.inicio);
  return inicio !== 0 && faixas.slice(0, i).some(({ termino }) => numero(termino) > inicio);
}

/** An end lies after its own start, and not after the start of a band that follows in the table. */
export function terminoSobrepoe(faixas: Limites[], i: number): boolean {
  const inicio = numero(faixas[i]!.inicio);
  const termino = numero(faixas[i]!.termino);
  if (termino === 0) return false;
  if (inicio !== 0 && termino <= inicio) return true;
  return faixas.slice(i + 1).some((seguinte) => numero(seguinte.inicio) !== 0 && numero(seguinte.inicio) < termino);
}

/** By their start, as they are stored. */
export function ordenarFaixas(faixas: FaixaKm[]): FaixaKm[] {
  return faixas.toSorted((a, b) => numero(a.inicio) - numero(b.inicio));
}

/** Why a table of bands cannot be used; undefined when it can, or when there is none. */
export function problemaDasFaixas({ calculoPorFaixaKm, faixas, distanciaMax }: TaxaPorKm): string | undefined {
  if (!calculoPorFaixaKm) return undefined;
  const ultima = ordenarFaixas(faixas ?? []).at(-1);
  if (!ultima) return 'Para ativar a tabela de KM, é necessário adicionar os valores.';
  if (numero(distanciaMax) >= numero(ultima.termino)) return undefined;
  return 'A distância máxima precisa ser maior que o último término da tabela de entregas.';
}
