import type { Local } from '../core/business-document/local';

/** Whether the business delivers to anybody: it has a fee for some address, or decides when the order is there. */
export function fazEntregas(
  local: Pick<Local, 'config' | 'taxaPorKm' | 'valorTaxaQualquer'>,
  bairrosComTaxa: number,
): boolean {
  const { config, taxaPorKm, valorTaxaQualquer } = local;
  const cobraDeTodos = (valorTaxaQualquer ?? null) !== null || taxaPorKm?.isTaxaPorKm;
  return Boolean(cobraDeTodos || config?.permitePedidoSemBairroOuKm || bairrosComTaxa);
}
