import type { Local } from '../core/business-document/local';
import { temTaxaUnica } from './taxa-unica';

/** Whether the business delivers to anybody: it has a fee for some address, or decides when the order is there. */
export function fazEntregas(
  local: Pick<Local, 'config' | 'taxaPorKm' | 'valorTaxaQualquer'>,
  bairrosComTaxa: number,
): boolean {
  const { config, taxaPorKm } = local;
  const cobraDeTodos = temTaxaUnica(local) || taxaPorKm?.isTaxaPorKm;
  return Boolean(cobraDeTodos || config?.permitePedidoSemBairroOuKm || bairrosComTaxa);
}
