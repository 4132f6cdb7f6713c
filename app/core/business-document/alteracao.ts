import type { Timestamp } from 'firebase/firestore';
import { agrupar } from '../agrupar';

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
  const [saiu, entrou] = [emUmaFrase(era), emUmaFrase(agora)];
  if (!saiu) return `${nome} acrescentou ${entrou}`;
  if (saiu === entrou) return `${nome} trocou ${saiu} por algo com o mesmo nome`;
  return entrou ? `${nome} mudou ${saiu} para ${entrou}` : `${nome} tirou ${saiu}`;
}

/** What stands before a price or a colon. */
const NOME = /^(.+?)(: | (?=R\$))/;

/** Names a record once: "X-Salada R$ 22,00 (R$ 26,00 fora da promoção, aceita adicionais)". */
function emUmaFrase(textos: string[]): string {
  const registros = agrupar(textos, (texto) => NOME.exec(texto)?.[1] ?? texto);
  const frases = [...registros.values()].map(([primeiro, ...outros]) => {
    const resto = outros.map((texto) => texto.replace(NOME, '')).join(', ');
    return resto ? `${primeiro} (${resto})` : primeiro;
  });
  return frases.join('; ');
}
