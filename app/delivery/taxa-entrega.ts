import type { Timestamp } from 'firebase/firestore';

/** The delivery fee of one neighbourhood (`taxas_entrega`). */
export interface TaxaEntrega {
  id: string;
  bairro?: string;
  /** As typed, with a decimal comma; the number 0 when delivery is free. */
  valor?: string | number | null;
  /** The neighbourhood lies in another city than the business, in `cidade`. */
  outraCidade?: boolean;
  cidade?: string | null;
  dataAtualizacao?: Timestamp | null;
}
