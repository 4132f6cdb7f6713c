import { FormaPagamentoTipo } from '../../core/business-document/local';
import { CENTAVO, descontado } from './descontado';
import type { Pedido } from './pedido';

/** Whether somebody has said how the order is paid. What is left of a bill may come in another way, unless it is owed. */
export function formaCombinada({ forma_pagamento, pago, partesPagas }: Pedido): boolean {
  return Boolean(forma_pagamento) && (pago || !partesPagas?.length || forma_pagamento === FormaPagamentoTipo.prazo);
}

/**
 * Whether an order comes to be paid otherwise than was agreed on. Where a discount is taken back from a bill that was paid,
 * what had gone back is paid once more, in whatever way: the cash in the drawer could become a PIX that never came.
 */
export function mudaPagamento(antes: Pedido, depois: Pedido): boolean {
  const pagou = antes.pago || Boolean(antes.partesPagas?.length || antes.caixaFinanceiroId);
  const desfezDesconto = pagou && descontado(depois) < descontado(antes) - CENTAVO;
  return desfezDesconto || (formaCombinada(antes) && antes.forma_pagamento !== depois.forma_pagamento);
}
