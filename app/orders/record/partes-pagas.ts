import { FormaPagamentoTipo } from '../../core/business-document/local';
import { decimal, numero } from '../../core/dinheiro';
import type { FormaPagamentoPedido, Pedido } from './pedido';

/** What was paid of an order before it grew. */
export function jaPago({ partesPagas }: Pick<Pedido, 'partesPagas'>): number {
  return decimal((partesPagas ?? []).reduce((soma, { valor }) => soma + valor, 0));
}

/** Whether somebody has said how the order is paid. What is left of a bill may come in another way, unless it is owed. */
export function formaCombinada({ forma_pagamento, pago, partesPagas }: Pedido): boolean {
  return Boolean(forma_pagamento) && (pago || !partesPagas?.length || forma_pagamento === FormaPagamentoTipo.prazo);
}

/** Percentages leave parts of a cent. */
const CENTAVO = 0.011;

/**
 * Whether an order comes to be paid otherwise than was agreed on. Where a discount is taken back from a bill that was paid,
 * what had gone back is paid once more, in whatever way: the cash in the drawer could become a PIX that never came.
 */
export function mudaPagamento(antes: Pedido, depois: Pedido): boolean {
  const pagou = antes.pago || Boolean(antes.partesPagas?.length || antes.caixaFinanceiroId);
  const desfezDesconto = pagou && descontado(depois) < descontado(antes) - CENTAVO;
  return desfezDesconto || (formaCombinada(antes) && antes.forma_pagamento !== depois.forma_pagamento);
}

/** By how much the total lies below what was ordered. */
function descontado({ produtos, valor_entrega, acrescimo, valor_total }: Pedido): number {
  const linhas = (produtos ?? []).reduce((soma, linha) => soma + numero(linha?.valor), 0);
  return linhas + numero(valor_entrega) + numero(acrescimo) - numero(valor_total);
}

/** What the customer still has to pay for it. */
export function faltaPagar({
  pago = false,
  valor_total,
  partesPagas,
}: Pick<Pedido, 'valor_total' | 'partesPagas'> & { pago?: boolean }): number {
  return pago ? 0 : Math.max(decimal(decimal(valor_total) - jaPago({ partesPagas })), 0);
}

/** How so much of the order was paid: in several ways, or in one. */
export function partesDoPagamento(
  { formasPagamento, forma_pagamento: fp, tipoCartao, chavePix }: Pedido,
  valor: number,
): FormaPagamentoPedido[] {
  if (formasPagamento?.length) return formasPagamento;
  return fp && valor > 0 ? [{ fp, valor: decimal(valor), tipoCartao, chavePix: chavePix ?? null }] : [];
}

/** What the parts of a split bill still lack, to the cent; negative when they are too much. */
export function restante(total: number, partes: readonly Pick<FormaPagamentoPedido, 'valor'>[]): number {
  const pago = partes.reduce((soma, { valor }) => soma + valor, 0);
  return decimal(decimal(total) - decimal(pago));
}
