import { FormaPagamentoTipo } from '../../../app/core/business-document/local';
import { centavos } from '../../../app/core/dinheiro';
import { encerrado } from '../../../app/orders/movimentos';
import { chaveDoCliente } from '../../../app/orders/record/chave-do-cliente';
import { pagaPeloApp, pagoOnline } from '../../../app/orders/record/pago-online';
import { faltaPagar, partesDoPagamento, restante } from '../../../app/orders/record/partes-pagas';
import { StatusPedido, type FormaPagamentoPedido, type Pedido } from '../../../app/orders/record/pedido';
import { vendidoAPrazo } from '../../../app/orders/record/recebimentos';
import type { Business } from '../business';
import { Cobrancas, type Conta } from '../payment/cobrancas';
import { antesDaLoja } from './com-a-loja';
import { semSobra } from './sem-sobra';
import { terminou } from './terminou';

const { dinheiro, pix, pixOnline, prazo } = FormaPagamentoTipo;
const { finalizado } = StatusPedido;

/** An order that changes, and what its customer was charged in the app. */
interface Mudanca {
  before: Pedido;
  after: Pedido;
  conta: Pick<Conta, 'pago' | 'forma'>;
}

/**
 * Whether an order is paid, and how. What was paid in the app the charges say, and the staff everything else. An order that
 * grows after it was paid is no longer paid for; what was paid of it stays known until it is closed.
 */
export function pagamentoDoPedido(business: Business): void {
  const { duties } = business;
  const cobrancas = new Cobrancas(business);
  duties.keep('pedidos', ['partesPagas', 'aReceber']);
  // How a debt was paid is said when it is paid. Whoever has said it before would have somebody else's cash.
  duties.keep<Pedido>('pedidos', ['fpDaDivida'], ({ before, after }) => !after?.pago || Boolean(before?.pago));

  duties.complete<Pedido>('pedidos', (change) => {
    const { byClient, id, local } = change;
    const after = semSobra(change.after as Pedido, change.after.valor_total);
    // What the back end stores as it is has a past of its own.
    if (!change.before && !byClient) return;
    const guardado = (change.before as Pedido | undefined) ?? { ...after, status: null, pago: false };
    const before = semSobra(guardado, after.valor_total);
    // Nobody has been charged for an order that is only being entered.
    const conta = change.before ? cobrancas.conta(local, id) : { pago: 0 };
    const sobrou = after !== change.after && { partesPagas: after.partesPagas?.length ? after.partesPagas : null };
    const pagamento = { ...sobrou, ...pagamentoDe({ before, after, conta }, byClient) };
    // What was closed and paid long ago moves no money now.
    const fechado = encerrado(before) && before.pago;
    change.set({ ...pagamento, ...(!fechado && naGaveta({ ...after, ...pagamento })) });
  });
}

/** If nobody has said how it was paid, or some of it, or how its debt was, that is in the drawer. */
function naGaveta(pedido: Pedido): Partial<Pedido> {
  const { pago, valor_total, forma_pagamento, formasPagamento, partesPagas, fpDaDivida } = pedido;
  if (!pago || !valor_total) return {};
  if (vendidoAPrazo(pedido)) return { fpDaDivida: fpDaDivida ?? dinheiro };
  if (partesPagas?.length) return {};
  if (!formasPagamento?.length) return { forma_pagamento: forma_pagamento ?? dinheiro };
  const falta = restante(valor_total, formasPagamento);
  return falta > 0 ? { formasPagamento: [...formasPagamento, { fp: dinheiro, valor: falta }] } : {};
}

function pagamentoDe(mudanca: Mudanca, byClient: boolean): Partial<Pedido> {
  const { before, after } = mudanca;
  if (cobrado(mudanca)) return comoCobrado(mudanca);
  if (before.status !== finalizado && after.forma_pagamento === prazo) return aPrazo(mudanca);
  if (terminou(before, after)) {
    // The end of a shift finishes also what is still on its way.
    return { ...aoFechar(mudanca), ...(!byClient && { aReceber: faltaPagar(before) }) };
  }
  const desmentido = byClient ? desmentir(mudanca) : undefined;
  return desmentido ?? (after.status === finalizado ? {} : emAberto(mudanca));
}

/** The staff may take something off. A customer pays exactly for what he orders. */
function cobrado({ before, after, conta }: Mudanca): boolean {
  const sobra = centavos(conta.pago) - centavos(after.valor_total);
  return conta.pago > 0 && (before.partesPagas ?? []).every(noApp) && (antesDaLoja(before) ? !sobra : sobra >= 0);
}

function comoCobrado({ before, after, conta }: Mudanca): Partial<Pedido> {
  const partes = { ...(before.partesPagas?.length && { partesPagas: null }), ...semPartes(after) };
  return { pago: true, forma_pagamento: conta.forma, ...partes };
}

/** What was paid in the app the staff neither says nor takes back. */
function desmentir(mudanca: Mudanca): Partial<Pedido> | undefined {
  const { before, after } = mudanca;
  if (pagoOnline(before)) {
    // Also when all of it has gone back since.
    return after.pago || antesDaLoja(before) || cresceu(mudanca) ? undefined : { pago: true };
  }
  if (!pagoOnline(after)) return undefined;
  // What is left of a bill came in like any other PIX.
  return before.partesPagas?.length ? { forma_pagamento: pix } : { pago: false };
}

/** The customer still has to come and pay, but not for what he had paid before. */
function aPrazo(mudanca: Mudanca): Partial<Pedido> {
  const { before, after } = mudanca;
  const { cliente, status } = after;
  // Nobody would owe it, and it was in no sales.
  if (status === finalizado && !chaveDoCliente(cliente)) return { forma_pagamento: null };
  const partesPagas = cresceu(mudanca) && !before.partesPagas?.length ? { partesPagas: pagoAntes(mudanca) } : {};
  return { pago: false, ...semPartes(after), ...partesPagas };
}

/**
 * What is paid when it is handed over has been paid once the order is closed, also when nobody has said how. So the sales of
 * an evening are what its cash register holds.
 */
function aoFechar(mudanca: Mudanca): Partial<Pedido> {
  const { before, after } = mudanca;
  const { forma_pagamento, formasPagamento, partesPagas } = after;
  // Nobody was charged, so it came in like any other PIX.
  if (forma_pagamento === pixOnline && !pagoOnline(before)) return { forma_pagamento: pix };
  if (partesPagas?.length) return fechar(after, partesPagas);
  // Whoever splits the whole bill anew says how all of it was paid.
  const tudo = formasPagamento?.length && !restante(after.valor_total, formasPagamento);
  if (cresceu(mudanca) && !tudo) return fechar(after, pagoAntes(mudanca));
  if (formasPagamento?.length && !tudo) return fechar(after, []);
  return { pago: Boolean(formasPagamento?.length) || !pagaPeloApp(forma_pagamento) || pagoOnline(before) };
}

/** The business is at work on it, or its customer still is. */
function emAberto(mudanca: Mudanca): Partial<Pedido> {
  const { before, after } = mudanca;
  // Whoever is taken to a table before he has paid his PIX pays there. Nobody waits for that any more.
  const semPagar = antesDaLoja(before) && !antesDaLoja(after) && !after.pago && pagaPeloApp(after.forma_pagamento);
  if (semPagar && !encerrado(after)) return { forma_pagamento: null };
  if (cresceu(mudanca)) return antesDaLoja(before) ? { pago: false } : comResto(mudanca);
  const pagas = before.partesPagas ?? [];
  if (!pagas.length) return {};
  if (!before.pago) return comMaisUmaParte(pagas, after);
  return after.pago ? {} : semUltimaParte(pagas);
}

/** What has been added since it was paid is paid when the order is handed over. */
function comResto(mudanca: Mudanca): Partial<Pedido> {
  const { partesPagas: pagas, forma_pagamento } = mudanca.before;
  const partesPagas = pagas?.length ? pagas : pagoAntes(mudanca);
  const aEscolher = pagaPeloApp(forma_pagamento) && { forma_pagamento: null };
  return { pago: false, partesPagas, formasPagamento: null, troco: null, troco_do_cliente: null, ...aEscolher };
}

/** The rest of the bill has come in, or nothing is left of it to be paid. */
function comMaisUmaParte(pagas: FormaPagamentoPedido[], after: Pedido): Partial<Pedido> {
  const falta = faltaPagar({ valor_total: after.valor_total, partesPagas: pagas });
  if (!after.pago && falta) return {};
  // A split of another amount is that of an older bill.
  const formasPagamento = restante(falta, after.formasPagamento ?? []) ? null : after.formasPagamento;
  const forma_pagamento = after.forma_pagamento ?? dinheiro;
  const partes = partesDoPagamento({ ...after, formasPagamento, forma_pagamento }, falta);
  return { pago: true, partesPagas: [...pagas, ...partes] };
}

/** That it was paid was said by mistake, and the payments before it were not. What came in the app nobody has said. */
function semUltimaParte(pagas: FormaPagamentoPedido[]): Partial<Pedido> {
  const ultima = pagas.at(-1)!;
  if (noApp(ultima)) return { pago: true };
  // Then all of it is to be paid as the first part was.
  const forma = pagas.length === 1 && { forma_pagamento: ultima.fp, formasPagamento: null };
  return { partesPagas: pagas.slice(0, -1), ...forma };
}

function cresceu({ before, after }: Mudanca): boolean {
  return before.pago && centavos(after.valor_total) > centavos(before.valor_total);
}

/** How the order was paid before it grew. A split may be that of an older, larger bill. */
function pagoAntes({ before, conta }: Mudanca): FormaPagamentoPedido[] {
  const { valor_total } = before;
  const partesPagas = pagaPeloApp(before.forma_pagamento)
    ? partesDoPagamento({ ...before, formasPagamento: null }, conta.pago || valor_total)
    : partesDoPagamento(before, valor_total);
  return semSobra({ ...before, partesPagas }, valor_total).partesPagas!;
}

/** What is paid in one way is not split. */
function semPartes({ formasPagamento }: Pedido): Partial<Pedido> {
  return formasPagamento?.length ? { formasPagamento: null } : {};
}

function noApp({ fp }: FormaPagamentoPedido): boolean {
  return pagaPeloApp(fp);
}

/**
 * All payments together, as those of a bill that was split. What was noted for the rest may be only begun when its shift ends,
 * or still be that of a larger bill.
 */
function fechar(pedido: Pedido, pagas: FormaPagamentoPedido[]): Partial<Pedido> {
  const { valor_total, formasPagamento } = pedido;
  const resto = faltaPagar({ valor_total, partesPagas: pagas });
  const ditas = semSobra({ ...pedido, partesPagas: formasPagamento ?? [] }, resto).partesPagas!;
  const falta = faltaPagar({ valor_total: resto, partesPagas: ditas });
  const forma_pagamento = (pagaPeloApp(pedido.forma_pagamento) ? null : pedido.forma_pagamento) ?? dinheiro;
  const semDizer = partesDoPagamento({ ...pedido, formasPagamento: null, forma_pagamento }, falta);
  const partes = { formasPagamento: [...pagas, ...ditas, ...semDizer], partesPagas: null };
  return { pago: true, ...partes, forma_pagamento: null, tipoCartao: null, chavePix: null };
}
