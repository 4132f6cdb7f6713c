import { FormaPagamentoTipo } from '../../core/business-document/local';
import type { Pedido } from './pedido';

/** A payment that is made in the app, and not when the order is handed over. */
export function pagaPeloApp({ forma_pagamento }: Pick<Pedido, 'forma_pagamento'>): boolean {
  return forma_pagamento === FormaPagamentoTipo.online || forma_pagamento === FormaPagamentoTipo.pixOnline;
}

/** Paid through the app, so that nobody may change what was paid for. */
export function pagoOnline(pedido: Pick<Pedido, 'pago' | 'forma_pagamento'>): boolean {
  return pedido.pago && pagaPeloApp(pedido);
}
