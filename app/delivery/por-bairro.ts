import type { TaxaEntrega } from './taxa-entrega';

/** The rows in the order in which people look for a neighbourhood. */
export function porBairro(taxas: TaxaEntrega[]): TaxaEntrega[] {
  return taxas.toSorted((a, b) => (a.bairro ?? '').localeCompare(b.bairro ?? '', 'pt-BR'));
}
