import { decimal } from '../../core/dinheiro';
import { pagaPeloApp } from './pago-online';
import type { FormaPagamentoPedido, Pedido } from './pedido';

/** What was paid of an order before it grew. */
export function jaPago({ partesPagas }: Pick<Pedido, 'partesPagas'>): number {
  return decimal((partesPagas ?? []).reduce((soma, { valor }) => soma + valor, 0));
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

/** What goes back to the customer when the order, as it is stored, comes to cost only so much. */
export function aDevolver(guardado: Pedido, total: number): { rotulo: string; valor: number } | undefined {
  const { pago, valor_total, partesPagas } = guardado;
  const valor = restante(pago ? valor_total : jaPago(guardado), [{ valor: total }]);
  if (valor <= 0) return undefined;
  // What was paid in the app the acquirer gives back, and nobody has to count it out.
  const noApp = partesPagas?.length
    ? partesPagas.some(({ fp }) => pagaPeloApp({ forma_pagamento: fp }))
    : pagaPeloApp(guardado);
  return { rotulo: noApp ? 'Estorno pelo app' : 'A devolver', valor };
}
