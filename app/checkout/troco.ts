import { FormaPagamentoTipo } from '../core/business-document/local';
import { decimal, numero } from '../core/dinheiro';
import type { Pedido } from '../orders/pedido';

type EmDinheiro = Pick<Pedido, 'forma_pagamento' | 'troco' | 'valor_total'>;

/** The change for the cash that the customer will hand over; null when he has not said how much that is. */
export function trocoDoCliente({ forma_pagamento, troco, valor_total }: EmDinheiro): number | null {
  const dinheiro = numero(troco);
  return forma_pagamento === FormaPagamentoTipo.dinheiro && dinheiro > 0 ? decimal(dinheiro - valor_total) : null;
}

/** The cash does not pay for the order. */
export function trocoInvalido(pedido: EmDinheiro): boolean {
  return (trocoDoCliente(pedido) ?? 0) < 0;
}

/** The deliverers do not carry that much. */
export function trocoSuperior(pedido: EmDinheiro, trocoMaximo: string | number | null | undefined): boolean {
  return Boolean(trocoMaximo) && (trocoDoCliente(pedido) ?? 0) > numero(trocoMaximo);
}
