import type { Local } from '../core/business-document/local';

/** Delivery costs the same wherever it goes; 0 is a fee, too. */
export function temTaxaUnica(local: Pick<Local, 'valorTaxaQualquer'> | null | undefined): boolean {
  return (local?.valorTaxaQualquer ?? null) !== null;
}
