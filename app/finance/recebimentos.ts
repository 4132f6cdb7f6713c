import { pagaPeloApp } from '../orders/pago-online';
import { faltaPagar } from '../orders/partes-pagas';
import { SEM_VENDA, StatusPedido, type FormaPagamentoPedido, type Pedido } from '../orders/pedido';

/** So much, in one way to pay; null when nobody has named one. */
export interface Recebimento {
  fp: FormaPagamentoPedido['fp'] | null;
  valor: number;
}

type Pagamento = Pick<
  Pedido,
  'status' | 'pago' | 'valor_total' | 'forma_pagamento' | 'formasPagamento' | 'partesPagas'
>;

/** What the business has received for an order as it stands. Credit counts as a way to pay once the order is finished. */
export function recebimentos(pedido: Pagamento): Recebimento[] {
  if (SEM_VENDA.includes(pedido.status)) return [];
  const pagas = pedido.partesPagas ?? [];
  if (pedido.pago) return pagas.length ? pagas.map(parte) : partes(pedido, pedido.valor_total);
  // Whoever pays in the app has paid only when he was charged.
  const entregue = pedido.status === StatusPedido.finalizado && !pagaPeloApp(pedido);
  return [...pagas.map(parte), ...(entregue ? partes(pedido, faltaPagar(pedido)) : [])];
}

/** So much of an order in the ways in which it is paid: several, or one. */
export function partes(
  { formasPagamento, forma_pagamento }: Pick<Pagamento, 'formasPagamento' | 'forma_pagamento'>,
  valor: number,
): Recebimento[] {
  return formasPagamento?.length ? formasPagamento.map(parte) : [{ fp: forma_pagamento, valor }];
}

function parte({ fp, valor }: Recebimento): Recebimento {
  return { fp, valor };
}
