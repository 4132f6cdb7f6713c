import { FormaPagamentoTipo } from '../../core/business-document/local';
import { SEM_VENDA, type Pedido } from './pedido';

/** Whether a payment of this kind is made in the app, and not when the order is handed over. */
export function pagaPeloApp(forma: Pedido['forma_pagamento']): boolean {
  return forma === FormaPagamentoTipo.online || forma === FormaPagamentoTipo.pixOnline;
}

/** Paid through the app, so that nobody may change what was paid for. */
export function pagoOnline(pedido: Pick<Pedido, 'pago' | 'forma_pagamento'>): boolean {
  return pedido.pago && pagaPeloApp(pedido.forma_pagamento);
}

/** What was paid so for an order that did not come about goes back to its customer. Nobody calls that paid. */
export function voltaPeloApp(pedido: Pick<Pedido, 'pago' | 'forma_pagamento' | 'status'>): boolean {
  return SEM_VENDA.includes(pedido.status) && pagoOnline(pedido);
}
