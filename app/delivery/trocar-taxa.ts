import { decimal, numero } from '../core/dinheiro';
import type { Pedido } from '../orders/record/pedido';

/** What a delivery fee changes in an order. */
export type TaxaDoPedido = Pick<Pedido, 'valor_total' | 'valor_entrega' | 'st_entrega'>;

/** The total of an order without its delivery fee. */
export function totalSemTaxa({ valor_total, valor_entrega }: Omit<TaxaDoPedido, 'st_entrega'>): number {
  return decimal(numero(valor_total) - numero(valor_entrega));
}

/** The order's members with a new fee in place of the old one, so that the total holds the fee exactly once. */
export function trocarTaxa(pedido: TaxaDoPedido, taxa: number, st_entrega: TaxaDoPedido['st_entrega']): TaxaDoPedido {
  return { valor_total: decimal(totalSemTaxa(pedido) + taxa), valor_entrega: taxa, st_entrega };
}
