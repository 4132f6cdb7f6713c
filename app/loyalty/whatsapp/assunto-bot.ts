/** A subject on which the business's WhatsApp answers by itself (`bot_whatsapp`). */
export interface AssuntoBot {
  id: string;
  /** By which the bot knows it. */
  referenciaId: string;
  tipo: string;
  ordem: number;
  /** Tells the business when the answers are sent. */
  descricao: string;
  ativado: boolean;
  /** One of the answers is sent, by chance, and not all of them. */
  aleatorio?: boolean;
  /** Hours and minutes, "02:30", before the same customer gets the answers again. */
  tempoOcioso?: string | null;
}

/** One message of an answer (`respostas` of the subject). Words in double braces are filled in by the bot. */
export interface RespostaBot {
  id: string;
  mensagem: string;
  /** Counts from 1. */
  ordem: number;
}

export interface AssuntoPadrao extends Omit<AssuntoBot, 'id'> {
  respostas: string[];
}
