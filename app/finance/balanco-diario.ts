import type { Timestamp } from 'firebase/firestore';

/** The money that came and went on one day (`balancos_diario`), in reais. The back end adds it up. */
export interface BalancoDiario {
  id: string;
  /** Its first moment. */
  dia: Timestamp;
  totalPedidosPagos?: number;
  /** Of revenues, which are no orders. */
  recebimentosRealizados?: number;
  pagamentosRealizados?: number;
  resultadoPago?: number;
}
