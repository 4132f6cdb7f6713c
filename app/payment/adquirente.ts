import type { NomeAdquirente } from '../orders/record/pedido';

/** Takes the payments made in the app for the business: `adquirentes/{id}`. */
export interface Adquirente {
  id: string;
  nome: NomeAdquirente;
  /** The public credential. */
  clientId?: string | null;
  /** The private credential. It goes to the back end as it is typed in, and never comes back. */
  clientSecret?: string | null;
  /** What it can take. */
  tiposDePagamento: Record<TipoAdquirente, boolean>;
  /** It does not know the credentials, so nothing can be paid through it. Said by the back end. */
  recusada?: boolean;
}

export type TipoAdquirente = 'credito' | 'debito' | 'alelo' | 'pix';
