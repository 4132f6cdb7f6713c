import { centavos, decimal } from '../../core/dinheiro';
import type { FormaPagamentoPedido, Pedido } from './pedido';

type Entregue = Pick<Pedido, 'pago' | 'valor_total' | 'partesPagas' | 'aReceber' | 'entregou'>;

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

/** What whoever hands it over takes for it, also when the end of its shift has finished it before. */
export function aReceberNaEntrega(pedido: Entregue): number {
  return (!pedido.entregou && pedido.aReceber) || faltaPagar(pedido);
}

/** Whether only the end of its shift says that it is paid. Its customer may still stand there, and would rely on it. */
export function pagoSemRecebimento(pedido: Entregue): boolean {
  return pedido.pago && aReceberNaEntrega(pedido) > 0;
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
  // As the registers add them up: a thousand parts of half a cent would pay the bill, and be no money there.
  const pago = partes.reduce((soma, { valor }) => soma + centavos(valor), 0);
  return (centavos(total) - pago) / 100;
}
