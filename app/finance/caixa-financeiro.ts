import type { Timestamp } from 'firebase/firestore';

export const StatusCaixa = { aberto: 'aberto', fechado: 'fechado' } as const;

/**
 * The cash drawer from one opening to the next closing (`caixas_financeiro`). The shift of the shop is a `Horario`.
 * Amounts are in reais.
 */
export interface CaixaFinanceiro extends Partial<TotaisDoCaixa> {
  id: string;
  status: (typeof StatusCaixa)[keyof typeof StatusCaixa];
  /** Who opened it. */
  usuario?: { uid: string | null; nome?: string | null; email: string | null };
  /** Cash in the drawer at its opening. */
  saldoInicial?: number;
  /** So much more cash was there than the last one held at its closing, or less. */
  diferenca?: number;
  /** Cash that has come or gone since it was counted and closed. */
  depoisDeFechado?: number;
  observacao?: string;
  /** When it was opened and closed, as the back end stamps it. */
  dataHora: Timestamp;
  dataFechamento?: Timestamp;
  /** Who closed it, with what was in the drawer then. */
  quemFechou?: string;
}

/** What the back end adds up while money comes and goes. */
export interface TotaisDoCaixa {
  recebimentosDinheiro: number;
  recebimentosPix: number;
  recebimentosMaquininha: number;
  recebimentosOnline: number;
  /** Sold on credit, so not received yet. */
  recebimentosPrazo: number;
  /** In a way that nobody has named. */
  recebimentosOutro: number;
  totalEntrada: number;
  totalSangria: number;
  totalSaida: number;
  saldoFinal: number;
  saldoFinalDinheiro: number;
}
