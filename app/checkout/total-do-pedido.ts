import { decimal, numero } from '../core/dinheiro';
import type { Pedido } from '../orders/record/pedido';
import { somaDasLinhas } from '../orders/record/soma-das-linhas';

type Parcelas = Pick<Pedido, 'produtos' | 'valor_entrega' | 'acrescimo' | 'descontoEquipe' | 'desc'>;

/** What an order costs, and how much of each discount there was room for. */
export interface Total {
  valor_total: number;
  /** By loyalty. */
  desc: number;
  /** By the coupon: never more than is left after loyalty. */
  reducao: number;
}

/**
 * Adds an order up anew from its parts, in whole cents, so that nothing that was added and taken off on the way can
 * remain. Discounts never take off more than there is.
 */
export function totalDoPedido(pedido: Parcelas, reducaoDoCupom: number): Total {
  const bruto = totalSemDescontos(pedido);
  const desc = Math.min(numero(pedido.desc), bruto);
  const semCupom = decimal(bruto - desc);
  const valor_total = decimal(Math.max(semCupom - reducaoDoCupom, 0));
  return { valor_total, desc, reducao: decimal(semCupom - valor_total) };
}

/** What the coupon has taken off an order that is stored, which is less than its value when there was less to take. */
export function reducaoGuardada(pedido: Parcelas & Pick<Pedido, 'valor_total'>): number {
  return decimal(totalDoPedido(pedido, 0).valor_total - pedido.valor_total);
}

/** Lines and fee, and what the staff has added or taken off. */
function totalSemDescontos({ produtos, valor_entrega, acrescimo, descontoEquipe }: Parcelas): number {
  const cheio = somaDasLinhas(produtos) + numero(valor_entrega) + numero(acrescimo);
  return Math.max(decimal(cheio - numero(descontoEquipe)), 0);
}

/** Discounts or rewards pay for all of it, so there is nothing to choose a payment for. */
export function pedidoGratis({
  valor_total,
  desc,
  cupom,
  produtos,
}: Pick<Pedido, 'valor_total' | 'desc' | 'cupom' | 'produtos'>): boolean {
  return valor_total === 0 && Boolean(desc || cupom || produtos.some(({ qntResgatado }) => qntResgatado));
}

/** The order is too small to be delivered. One with a discount is not held to that. */
export function abaixoDoMinimoDeVenda(
  { valor_total, valor_entrega, desc, cupom }: Pick<Pedido, 'valor_total' | 'valor_entrega' | 'desc' | 'cupom'>,
  valorMinimoVenda: string | number | null | undefined,
): boolean {
  return !desc && !cupom && decimal(valor_total - numero(valor_entrega)) < numero(valorMinimoVenda);
}
