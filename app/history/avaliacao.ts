import type { Timestamp } from 'firebase/firestore';

/** What a customer says about an order: `avaliacoes/{id}` of a business, with the id of that order. */
export interface Avaliacao {
  id: string;
  idDoPedido: string;
  /** From 1 to 5. */
  estrelas: number;
  comentario: string | null;
  usuario: { uid: string; nome?: string | null };
  /** What the staff has answered. */
  resposta?: RespostaDaEquipe | null;
  /** The business does not show it to others. */
  ocultar?: boolean | null;
  data?: Timestamp;
}

export interface RespostaDaEquipe {
  uidEquipe: string;
  nomeUsuario?: string | null;
  descricao: string;
  dataResposta: Timestamp;
}

/** Which ratings the staff looks for. */
export interface FiltroAvaliacao {
  estrelas: number | null;
  dataInicial?: Date;
  dataFinal?: Date;
}
