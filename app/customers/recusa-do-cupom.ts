import { dinheiro } from '../core/dinheiro';
import type { Pedido } from '../orders/record/pedido';
import type { Cupom } from './cupom';
import { abaixoDoMinimo, expirou, limiteAlcancado, recusaPromocao } from './regras-do-cupom';

/** What has to be known of a customer, where the coupon asks for it. */
interface Cliente {
  /** He has ordered before. */
  jaComprou: boolean;
  /** How often he has used it; missing where that is not looked at. */
  usos?: number;
  /** "2030-03-01" */
  hoje: string;
}

/** Why an order cannot have the coupon, told to its customer. The order's total is the one without any coupon. */
export function recusaDoCupom(
  cupom: Cupom,
  pedido: Pick<Pedido, 'produtos' | 'valor_total' | 'valor_entrega'>,
  { jaComprou, usos, hoje }: Cliente,
): string | undefined {
  if (cupom.primeiraCompra && jaComprou) return 'Cupom válido somente no primeiro pedido!';
  if (usos !== undefined && limiteAlcancado(cupom, usos)) return 'Limite de uso alcançado para este cupom!';
  if (abaixoDoMinimo(pedido, cupom)) return textoDoMinimo(cupom);
  if (recusaPromocao(pedido, cupom)) return 'Não é possível utilizar o cupom com promoções!';
  return expirou(cupom, hoje) ? 'O cupom expirou!' : undefined;
}

export function textoDoMinimo({ valorMinimo }: Cupom): string {
  return `Para ganhar o desconto, precisa comprar no mínimo ${dinheiro(valorMinimo)}.`;
}
