import type { Timestamp } from 'firebase/firestore';

/** The cash drawer from one opening to the next closing (`caixas_financeiro`). The shift of the shop is a `Horario`. */
export interface CaixaFinanceiro {
  id: string;
  status: 'aberto' | 'fechado';
  /** When it was opened, as the back end stamps it. */
  dataHora: Timestamp;
}
