import { dinheiro } from '../core/dinheiro';
import type { Pedido } from '../orders/record/pedido';
import type { Cupom } from './cupom';
import { abaixoDoMinimo, expirou, limiteAlcancado, recusaPromocao } from './regras-do-cupom';

/** Why an order cannot have its coupon, whatever else is in it. */
export const RECUSA_DO_CUPOM = {
  desativado: 'Não foi possível utilizar o cupom!',
  semCelular: 'Para utilizar este cupom, informe o seu celular com DDD.',
  jaComprou: 'Cupom válido somente no primeiro pedido!',
  limite: 'Limite de uso alcançado para este cupom!',
  promocao: 'Não é possível utilizar o cupom com promoções!',
  expirou: 'O cupom expirou!',
};

type Conteudo = Pick<Pedido, 'produtos' | 'valor_total' | 'valor_entrega'>;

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
export function recusaDoCupom(cupom: Cupom, pedido: Conteudo, { jaComprou, usos, hoje }: Cliente): string | undefined {
  if (cupom.primeiraCompra && jaComprou) return RECUSA_DO_CUPOM.jaComprou;
  if (usos !== undefined && limiteAlcancado(cupom, usos)) return RECUSA_DO_CUPOM.limite;
  return recusaDoConteudo(cupom, pedido) ?? (expirou(cupom, hoje) ? RECUSA_DO_CUPOM.expirou : undefined);
}

/** Why it is not for what the order holds, whoever has ordered it, and when. */
export function recusaDoConteudo(cupom: Cupom, pedido: Conteudo): string | undefined {
  if (abaixoDoMinimo(pedido, cupom)) return textoDoMinimo(cupom);
  return recusaPromocao(pedido, cupom) ? RECUSA_DO_CUPOM.promocao : undefined;
}

export function textoDoMinimo({ valorMinimo }: Cupom): string {
  return `Para ganhar o desconto, precisa comprar no mínimo ${dinheiro(valorMinimo)}.`;
}
