import type { Timestamp } from 'firebase/firestore';

/** The conversation of one customer with the business (`chats`). */
export interface Chat {
  id?: string;
  clienteId: string;
  nomeCliente?: string | null;
  /** Member of the staff who last opened it. */
  idEmpresa?: string | null;
  nomeAtendente?: string | null;
  /** False from a customer's message until the staff has seen it. */
  lidoEmpresa?: boolean;

  // Given by the back end.
  data?: Timestamp;
  ultimaMsg?: string;
}
