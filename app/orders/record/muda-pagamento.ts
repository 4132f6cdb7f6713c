import { FormaPagamentoTipo } from '../../core/business-document/local';
import { centavos } from '../../core/dinheiro';
import { CENTAVO, descontado } from './descontado';
import { pagaPeloApp, pagoOnline } from './pago-online';
import { partesDoPagamento, restante } from './partes-pagas';
import type { Pedido } from './pedido';
import { porForma } from './por-forma';

/**
 * Whether an order comes to be paid otherwise than was agreed on, or than it was: the cash in the drawer could become a
 * PIX that never came.
 */
export function mudaPagamento(antes: Pedido, depois: Pedido): boolean {
  const outra = formaCombinada(antes) && !soDoResto(antes, depois) && outraForma(antes, depois);
  return desfezDesconto(antes, depois) || desfezParte(antes, depois) || outra;
}

/** The bill has grown since it was paid, and somebody says how the rest of it comes in. What came before stays so. */
function soDoResto(antes: Pedido, { valor_total, forma_pagamento, formasPagamento }: Pedido): boolean {
  const cresceu = antes.pago && centavos(valor_total) > centavos(antes.valor_total);
  const tudoDeNovo = formasPagamento?.length && !restante(valor_total, formasPagamento);
  return cresceu && !tudoDeNovo && !pagaPeloApp(forma_pagamento);
}

/** What had gone back of a bill that was paid is paid once more, in whatever way. */
function desfezDesconto(antes: Pedido, depois: Pedido): boolean {
  const pagou = antes.pago || Boolean(antes.partesPagas?.length || antes.caixaFinanceiroId);
  return pagou && descontado(depois) < descontado(antes) - CENTAVO;
}

/** Of a bill that was paid bit by bit, nobody would know any more how the last of it had come. */
function desfezParte(antes: Pedido, depois: Pedido): boolean {
  const cresceu = centavos(depois.valor_total) > centavos(antes.valor_total);
  return antes.pago && !depois.pago && !cresceu && (antes.partesPagas ?? []).length > 1;
}

/**
 * Whether somebody has said how the order is paid. What is left of a bill may come in another way, unless it is owed, and
 * what was paid in the app the charges say.
 */
function formaCombinada(pedido: Pedido): boolean {
  const { forma_pagamento, formasPagamento, pago, partesPagas } = pedido;
  const dita = Boolean(forma_pagamento || formasPagamento?.length) && !pagoOnline(pedido);
  return dita && (pago || !partesPagas?.length || forma_pagamento === FormaPagamentoTipo.prazo);
}

/** Another way, or less in one of them than the bill has become cheaper by. */
function outraForma(antes: Pedido, depois: Pedido): boolean {
  if ((antes.forma_pagamento ?? null) !== (depois.forma_pagamento ?? null)) return true;
  const formasDe = (pedido: Pedido) => porForma(partesDoPagamento(pedido, pedido.valor_total));
  const [eram, sao] = [formasDe(antes), formasDe(depois)];
  // Where all of the bill was off for a moment, nothing was left that could have become less.
  if ([...sao.keys()].some((fp) => fp !== antes.forma_pagamento && !eram.has(fp))) return true;
  const perdeu = [...eram].reduce((soma, [fp, valor]) => soma + Math.max(valor - (sao.get(fp) ?? 0), 0), 0);
  return perdeu > Math.max(centavos(antes.valor_total) - centavos(depois.valor_total), 0);
}
