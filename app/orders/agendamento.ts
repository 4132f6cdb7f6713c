import type { Timestamp } from 'firebase/firestore';
import type { Pedido } from './record/pedido';

/** The time slot that a scheduled order is booked for (`agendamentos`). It follows its order. */
export interface Agendamento {
  inicio: Timestamp;
  termino: Timestamp;
  pedidoId: string;
}

/** With the order, as long as that exists. */
export interface AgendamentoComPedido extends Agendamento {
  pedido?: Pedido;
}
