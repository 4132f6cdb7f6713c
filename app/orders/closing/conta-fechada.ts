import { centavos, decimal } from '../../core/dinheiro';
import { ajustesDaEquipe } from '../record/ajustes-da-equipe';
import { comForma, somar } from '../record/conta-do-pedido';
import { pagoOnline } from '../record/pago-online';
import { faltaPagar, partesDoPagamento } from '../record/partes-pagas';
import type { Pedido } from '../record/pedido';
import { trocoDoCliente } from '../record/troco';

/** What the staff decides when a bill is paid. What it leaves open stays as the order has it. */
export type Fechamento = Partial<
  Pick<
    Pedido,
    'forma_pagamento' | 'formasPagamento' | 'tipoCartao' | 'chavePix' | 'troco' | 'acrescimo' | 'descontoEquipe'
  >
>;

/** The order with these decisions: only what belongs to its way of payment, and the total and change that follow. */
export function comFechamento(pedido: Pedido, fechamento: Fechamento): Pedido {
  const valor_total = totalAjustado(pedido, { ...pedido, ...fechamento });
  const decidido = { ...pedido, ...fechamento, ...(pedido.pago && jaPagoAntes(pedido, fechamento, valor_total)) };
  const pago = comForma({ ...decidido, valor_total }, dividido(decidido) ? null : decidido.forma_pagamento);
  return { ...pago, troco_do_cliente: trocoDoCliente(pago) };
}

/** What was paid before stays so. Only what a surcharge adds to it is left to be paid, maybe in another way. */
function jaPagoAntes(pedido: Pedido, fechamento: Fechamento, total: number): Partial<Pedido> {
  const { forma_pagamento, formasPagamento, partesPagas, valor_total } = pedido;
  const noApp = pagoOnline(pedido);
  // How it was paid at the shop may have been said wrong.
  if (centavos(total) <= centavos(valor_total)) return noApp ? { forma_pagamento, formasPagamento } : {};
  return {
    pago: false,
    partesPagas: partesPagas?.length ? partesPagas : partesDoPagamento(pedido, valor_total),
    forma_pagamento: fechamento.forma_pagamento ?? (noApp ? null : forma_pagamento),
    formasPagamento: fechamento.formasPagamento ?? null,
    troco: fechamento.troco ?? null,
  };
}

/** The total with another surcharge and discount than the order has. */
function totalAjustado(pedido: Pedido, decidido: Parameters<typeof ajustesDaEquipe>[0]): number {
  const mudanca = ajustesDaEquipe(decidido) - ajustesDaEquipe(pedido);
  if (!mudanca) return pedido.valor_total;
  const total = somar(pedido.valor_total, mudanca);
  // A discount of exactly what the customer sees leaves parts of a cent.
  return decimal(total) === 0 ? 0 : total;
}

/** Paid in several ways. */
export function dividido({ formasPagamento }: Pick<Pedido, 'formasPagamento'>): boolean {
  return Boolean(formasPagamento?.length);
}

/** What is to be split: of an order that was paid before it grew, only the rest. */
export function aDividir(pedido: Pedido): number {
  return pedido.pago ? pedido.valor_total : faltaPagar(pedido);
}
