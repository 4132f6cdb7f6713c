import { FormaPagamentoTipo } from '../../core/business-document/local';
import { centavos } from '../../core/dinheiro';
import { pagaPeloApp } from './pago-online';
import { faltaPagar, restante } from './partes-pagas';
import { SEM_VENDA, StatusPedido, type FormaPagamentoPedido, type Pedido } from './pedido';

/** So much, in one way to pay; null when nobody has named one. */
export interface Recebimento {
  fp: FormaPagamentoPedido['fp'] | null;
  valor: number;
}

type Pagamento = Pick<
  Pedido,
  'status' | 'pago' | 'valor_total' | 'forma_pagamento' | 'formasPagamento' | 'partesPagas' | 'fpDaDivida'
>;

/**
 * What the business has received for an order as it stands. Credit counts as a way to pay once the order is finished; when
 * the customer comes to pay what he owes, that is received besides.
 */
export function recebimentos(pedido: Pagamento): Recebimento[] {
  if (SEM_VENDA.includes(pedido.status)) return [];
  const { valor_total, partesPagas, pago, fpDaDivida = null } = pedido;
  const pagas = (partesPagas ?? []).map(parte);
  if (pago && !vendidoAPrazo(pedido)) {
    return partes(partesPagas?.length ? { ...pedido, formasPagamento: partesPagas } : pedido, valor_total);
  }
  // Whoever pays in the app has paid only when he was charged.
  if (pedido.status !== StatusPedido.finalizado || pagaPeloApp(pedido.forma_pagamento)) return pagas;
  const resto = faltaPagar({ valor_total, partesPagas });
  return [...pagas, ...partes(pedido, resto), ...(pago ? [{ fp: fpDaDivida, valor: resto }] : [])];
}

/** In cents: what the staff has taken for an order. */
export function recebidoNaLoja(pedido: Pagamento): number {
  return recebido(pedido, false);
}

/** In cents: what the customer has paid for it in the app. */
export function recebidoNoApp(pedido: Pagamento): number {
  return recebido(pedido, true);
}

/** What goes back to the customer when the order, as it is stored, comes to cost only so much, and how. */
export function aDevolver(guardado: Pagamento, total: number): { rotulo: string; valor: number }[] {
  const noApp = recebidoNoApp(guardado);
  const sobra = Math.max(noApp + recebidoNaLoja(guardado) - centavos(total), 0);
  // What was paid in the app goes back first, by itself. Only the rest has to be counted out.
  const estorno = Math.min(sobra, noApp);
  const partes = [
    { rotulo: 'Estorno pelo app', valor: estorno / 100 },
    { rotulo: 'A devolver', valor: (sobra - estorno) / 100 },
  ];
  return partes.filter(({ valor }) => valor);
}

function recebido(pedido: Pagamento, peloApp: boolean): number {
  const recebidos = recebimentos(pedido).filter(({ fp }) => pagaPeloApp(fp) === peloApp);
  return recebidos.reduce((soma, { valor }) => soma + centavos(valor), 0);
}

/** Handed over, and to be paid for later. */
export function vendidoAPrazo({ status, forma_pagamento }: Pick<Pagamento, 'status' | 'forma_pagamento'>): boolean {
  return status === StatusPedido.finalizado && forma_pagamento === FormaPagamentoTipo.prazo;
}

/**
 * So much of an order in the ways in which it is paid: several, or one. What the parts leave open nobody has named, nor how
 * it went back where they are too much.
 */
export function partes(
  { formasPagamento, forma_pagamento }: Pick<Pagamento, 'formasPagamento' | 'forma_pagamento'>,
  valor: number,
): Recebimento[] {
  // A split may be that of a bill of which nothing is left.
  if (!centavos(valor)) return [];
  // Some have stored no way at all.
  if (!formasPagamento?.length) return [{ fp: forma_pagamento ?? null, valor }];
  const resto = restante(valor, formasPagamento);
  return [...formasPagamento.map(parte), ...(resto ? [{ fp: null, valor: resto }] : [])];
}

function parte({ fp, valor }: Recebimento): Recebimento {
  return { fp, valor };
}
