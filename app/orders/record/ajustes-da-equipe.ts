import { numero } from '../../core/dinheiro';
import type { Pedido } from './pedido';

/** What the staff has added to a bill, less what it has taken off. */
export function ajustesDaEquipe({ acrescimo, descontoEquipe }: Pick<Pedido, 'acrescimo' | 'descontoEquipe'>): number {
  return numero(acrescimo) - numero(descontoEquipe);
}
