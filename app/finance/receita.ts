import type { Timestamp } from 'firebase/firestore';
import type { Conta } from './conta';

/** Money that comes in otherwise than by orders (`receitas`). */
export interface Receita extends Conta {
  tipo: 'outraReceita';
  /** The name of one of the business's `BandeiraCartao`. It stays when another way to pay is chosen. */
  bandeiraCartao?: string | null;
  /** Of a card, the fee in percent. */
  taxa?: number | null;
  /** When the money of a card arrives. */
  dataCredito?: Timestamp | null;
}
