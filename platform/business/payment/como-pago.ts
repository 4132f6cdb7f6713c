import { FormaPagamentoTipo } from '../../../app/core/business-document/local';
import { centavos } from '../../../app/core/dinheiro';
import { encerrado } from '../../../app/orders/movimentos';
import { pagaPeloApp } from '../../../app/orders/record/pago-online';
import { faltaPagar, partesDoPagamento } from '../../../app/orders/record/partes-pagas';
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
  return !encerrado(pedido) && falta(pedido, entrada) ? pagoCom(entrada.forma) : undefined;
}

/**
 * Whoever hands an order over may see its customer's receipt before the acquirer's news is here. What he has called a PIX is
 * this one then, and no second payment. So is all that only the end of a shift calls paid, however that was noted.
 */
function noLugarDoDito(pedido: Pedido, { forma, valor }: Entrada): Partial<Pedido> | undefined {
  const { valor_total, partesPagas } = pedido;
  const ditas = partesPagas?.length ? partesPagas : partesDoPagamento(pedido, valor_total);
  const recebidas = semAReceber(ditas, pedido);
  const pixDitos = forma === pixOnline ? ditas.filter(({ fp }) => fp === pix).reverse() : [];
  // What stays beside this money, which takes the place of all that nobody has received, or of one such PIX.
  const outras = [
    ...(pedido.aReceber ? [recebidas] : []),
    ...pixDitos.map((dito) => ditas.filter((parte) => parte !== dito)),
  ].find((partes) => falta({ valor_total, partesPagas: partes }, { forma, valor }));
  if (!outras) return undefined;
  const naLoja = outras.filter(({ fp }) => !pagaPeloApp(fp));
  const entrou = { fp: forma, valor };
  const certas = [...naLoja.filter((parte) => recebidas.includes(parte)), entrou];
  const aReceber = faltaPagar({ valor_total, partesPagas: certas }) || undefined;
  if (!naLoja.length) return { ...pagoCom(forma), partesPagas: null, aReceber };
  return { [partesPagas?.length ? 'partesPagas' : 'formasPagamento']: [...naLoja, entrou], aReceber };
}

/** Without what nobody had received when the end of its shift closed the bill: that stands last. */
function semAReceber(partes: FormaPagamentoPedido[], { valor_total, aReceber = 0 }: Pedido): FormaPagamentoPedido[] {
  return partes.filter((_, i) => faltaPagar({ valor_total, partesPagas: partes.slice(0, i + 1) }) >= aReceber);
}

function falta(pedido: Parameters<typeof aCobrar>[0], { valor }: Entrada): boolean {
  return centavos(aCobrar(pedido)) === centavos(valor);
}

function pagoCom(forma: FormaOnline): Partial<Pedido> {
  return { pago: true, forma_pagamento: forma, formasPagamento: null };
}
