import { numero } from '../../core/dinheiro';
import type { Pedido } from './pedido';
import { somaDasLinhas } from './soma-das-linhas';

/** Percentages leave parts of a cent in a total. What differs by less is the same amount. */
export const CENTAVO = 0.011;

/** By how much the total lies below what was ordered: discounts, coupons and points. */
export function descontado({ produtos, valor_entrega, acrescimo, valor_total }: Pedido): number {
  return somaDasLinhas(produtos) + numero(valor_entrega) + numero(acrescimo) - numero(valor_total);
}
