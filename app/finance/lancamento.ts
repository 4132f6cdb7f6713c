import type { Timestamp } from 'firebase/firestore';
import type { CategoriaDespesa } from './categoria-despesa';
import type { Fornecedor } from './fornecedor';

export const TipoLancamento = {
  acrescimo: 'acrescimo',
  sangria: 'sangria',
  /** Paid out of the drawer: also an expense. From the back end, what an order gave back after it was booked. */
  saida: 'saida',
  /** The back end's own: an order brought more money after it was booked. */
  pedido: 'pedido',
  /** Only in older registers: what an order gave back. */
  estorno: 'estorno',
} as const;
export type TipoLancamento = (typeof TipoLancamento)[keyof typeof TipoLancamento];

/** Money that came into the open drawer or left it otherwise than by a new order (`lancamentos`). */
export interface Lancamento {
  id: string;
  tipo: TipoLancamento;
  /** In reais, without a sign: the kind gives the direction. */
  valor: number;
  observacao: string;
  categoria?: CategoriaDespesa;
  fornecedor?: Fornecedor;
  /** Of what the back end books for an order. Everything else is cash. */
  formaPagamento?: string;
  /** Given by the back end. */
  dataHora?: Timestamp;
}

const SAIDAS: TipoLancamento[] = [TipoLancamento.sangria, TipoLancamento.saida, TipoLancamento.estorno];

export function tirouDoCaixa({ tipo }: Pick<Lancamento, 'tipo'>): boolean {
  return SAIDAS.includes(tipo);
}
