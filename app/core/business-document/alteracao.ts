import type { Timestamp } from 'firebase/firestore';

/**
 * What somebody of the staff has changed of a record, such as its prices, its recipe or a customer's addresses: `alteracoes/{id}` below
 * it, kept by the back end.
 */
export interface Alteracao {
  /** Of whoever has changed it. */
  nome: string;
  data: Timestamp;
  /** In words: "Catupiry R$ 5,00", "1 Unidade de Cerveja na ficha técnica de Café". */
  era: string[];
  agora: string[];
}

/** "Bruno mudou Catupiry R$ 5,00 para Catupiry R$ 1,00" */
export function textoDaAlteracao({ nome, era, agora }: Omit<Alteracao, 'data'>): string {
  const [saiu, entrou] = [era.join('; '), agora.join('; ')];
  if (!saiu) return `${nome} acrescentou ${entrou}`;
  return entrou ? `${nome} mudou ${saiu} para ${entrou}` : `${nome} tirou ${saiu}`;
}
