import type { Entregador } from '../orders/deliverers/entregador';
import type { Pedido } from '../orders/record/pedido';

/** What one deliverer took out; null for the orders that nobody is named for. */
export interface Entregas {
  entregador: Entregador | null;
  quantidade: number;
  /** Without a fee. */
  gratis: number;
  /** Of the fees, in reais. */
  total: number;
}

/** The members of an order that a list of deliveries shows. */
export const DA_ENTREGA = ['cliente', 'data_insercao', 'valor_total', 'valor_entrega', 'desc', 'cupom'] as const;
export type PedidoEntregue = { id: string } & Pick<Pedido, (typeof DA_ENTREGA)[number]>;
