import { FormaPagamentoTipo } from '../../../app/core/business-document/local';
import { centavos } from '../../../app/core/dinheiro';
import { encerrado } from '../../../app/orders/movimentos';
import { pagaPeloApp } from '../../../app/orders/record/pago-online';
import { partesDoPagamento } from '../../../app/orders/record/partes-pagas';
import { SEM_VENDA, type FormaPagamentoPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { Stored } from '../frame/plain-values';
import { aCobrar } from './a-cobrar';
import type { FormaOnline } from './cobrancas';

const { pix, pixOnline } = FormaPagamentoTipo;

/** Money that has come in through the acquirer. */
interface Entrada {
  forma: FormaOnline;
  valor: number;
}

/** What an order says once this money has paid it; undefined when it is not what the order is to bring. */
export function comoPago(pedido: Stored<Pedido> | undefined, entrada: Entrada): Partial<Pedido> | undefined {
  if (!pedido || SEM_VENDA.includes(pedido.status)) return undefined;
  if (pedido.pago) return noLugarDoDito(pedido as Pedido, entrada);
  return !encerrado(pedido) && falta(pedido, entrada) ? pagoCom(entrada) : undefined;
}

/**
 * Whoever hands an order over may see its customer's receipt before the acquirer's news is here. What he has called a PIX is
 * this one then, and no second payment. So is what only the end of a shift calls paid.
 */
function noLugarDoDito(pedido: Pedido, entrada: Entrada): Partial<Pedido> | undefined {
  const { valor_total, partesPagas } = pedido;
  const ditas = partesPagas?.length ? partesPagas : partesDoPagamento(pedido, valor_total);
  const sem = (dita: FormaPagamentoPedido) => ditas.filter((parte) => parte !== dita);
  const podeSer = ({ fp }: FormaPagamentoPedido) =>
    (fp === pix && entrada.forma === pixOnline) || Boolean(pedido.aReceber);
  const dita = ditas.findLast((parte) => podeSer(parte) && falta({ valor_total, partesPagas: sem(parte) }, entrada));
  if (!dita) return undefined;
  const naLoja = sem(dita).filter(({ fp }) => !pagaPeloApp(fp));
  // What else is on the bill nobody has received yet.
  const aReceber = Math.max(centavos(pedido.aReceber) - centavos(entrada.valor), 0) / 100 || undefined;
  if (!naLoja.length) return { ...pagoCom(entrada), partesPagas: null, aReceber };
  const partes = [...naLoja, { fp: entrada.forma, valor: entrada.valor }];
  return { [partesPagas?.length ? 'partesPagas' : 'formasPagamento']: partes, aReceber };
}

function falta(pedido: Parameters<typeof aCobrar>[0], { valor }: Entrada): boolean {
  return centavos(aCobrar(pedido)) === centavos(valor);
}

function pagoCom({ forma }: Entrada): Partial<Pedido> {
  return { pago: true, forma_pagamento: forma, formasPagamento: null };
}
