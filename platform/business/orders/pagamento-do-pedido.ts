import { FormaPagamentoTipo } from '../../../app/core/business-document/local';
import { centavos } from '../../../app/core/dinheiro';
import { pagaPeloApp, pagoOnline } from '../../../app/orders/record/pago-online';
import { faltaPagar, partesDoPagamento } from '../../../app/orders/record/partes-pagas';
import { StatusPedido, type FormaPagamentoPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import { Cobrancas } from '../payment/cobrancas';
import { antesDaLoja } from './com-a-loja';

const { dinheiro, pix, pixOnline, prazo } = FormaPagamentoTipo;
const { finalizado } = StatusPedido;

/**
 * Whether an order is paid, and how. What was paid in the app the charges say, and the staff everything else. An order that
 * grows after it was paid is no longer paid for; what was paid of it stays known until it is closed.
 */
export function pagamentoDoPedido(business: Business): void {
  const { duties } = business;
  const cobrancas = new Cobrancas(business);
  duties.keep('pedidos', ['partesPagas']);

  duties.complete<Pedido>('pedidos', (change) => {
    const before = change.before as Pedido | undefined;
    const after = change.after as Pedido;
    const naLoja = before && !antesDaLoja(before);
    const cresceu = before?.pago && centavos(after.valor_total) > centavos(before.valor_total);
    const pagas = before?.partesPagas ?? [];

    // Nobody has been charged for an order that is only being entered.
    const { pago: cobrado = 0, forma } = (before && cobrancas.conta(change.local, change.id)) ?? {};
    const sobra = centavos(cobrado) - centavos(after.valor_total);
    // The staff may take something off. A customer pays exactly for what he orders.
    if (cobrado && pagas.every(noApp) && (naLoja ? sobra >= 0 : !sobra)) {
      const partes = { ...(pagas.length && { partesPagas: null }), ...semPartes(after) };
      return change.set({ pago: true, forma_pagamento: forma, ...partes });
    }
    const pagoAntes = () =>
      pagaPeloApp(before!)
        ? partesDoPagamento({ ...before!, formasPagamento: null }, cobrado || before!.valor_total)
        : partesDoPagamento(before!, before!.valor_total);
    // What the back end stores as closed from the first has a past of its own.
    const aberta = before?.status !== finalizado && Boolean(before || change.byClient);
    const fecha = aberta && after.status === finalizado;
    if (aberta && after.forma_pagamento === prazo) {
      // Nobody would owe it, and it was in no sales.
      if (fecha && !after.cliente?.uid && !after.cliente?.id) return change.set({ forma_pagamento: null });
      // The customer still has to come and pay, but not for what he had paid before.
      const partesPagas = cresceu && !pagas.length ? { partesPagas: pagoAntes() } : {};
      return change.set({ pago: false, ...semPartes(after), ...partesPagas });
    }
    const pagoNoApp = before && pagoOnline(before);
    // Nobody was charged, so it came in like any other PIX.
    if (fecha && after.forma_pagamento === pixOnline && !pagoNoApp) return change.set({ forma_pagamento: pix });
    const semCobranca = change.byClient && pagoOnline(after) && !pagoNoApp;
    if (semCobranca || (cresceu && !naLoja)) return change.set({ pago: false });
    if (!before) return;

    if (after.status === finalizado) {
      const cresceuNoApp = cresceu && pagaPeloApp(before) && !after.formasPagamento?.some(noApp);
      if (cresceuNoApp) change.set({ ...fechar(after, pagoAntes()) });
      else if (after.partesPagas?.length && after.forma_pagamento !== prazo) change.set({ ...fechar(after, pagas) });
    } else if (cresceu) {
      const partesPagas = pagas.length ? pagas : pagoAntes();
      // The rest is paid when the order is handed over.
      const aEscolher = pagaPeloApp(before) && { forma_pagamento: null };
      change.set({
        pago: false,
        partesPagas,
        formasPagamento: null,
        troco: null,
        troco_do_cliente: null,
        ...aEscolher,
      });
    } else if (pagas.length && !before.pago) {
      const falta = faltaPagar({ ...after, pago: false, partesPagas: pagas });
      const pago = after.pago || !falta;
      if (pago) change.set({ pago, partesPagas: [...pagas, ...partesDoPagamento(after, falta)] });
    } else if (pagas.length && !after.pago) {
      // It was said by mistake, and the payments before it were not. What came in the app nobody has said.
      change.set(noApp(pagas.at(-1)!) ? { pago: true } : { partesPagas: pagas.slice(0, -1) });
    }
  });
}

/** What is paid in one way is not split. */
function semPartes({ formasPagamento }: Pedido): Partial<Pedido> {
  return formasPagamento?.length ? { formasPagamento: null } : {};
}

function noApp({ fp }: FormaPagamentoPedido): boolean {
  return pagaPeloApp({ forma_pagamento: fp });
}

/** All payments together, as those of a bill that was split. If nobody has said how the rest came in, it is in the drawer. */
function fechar(pedido: Pedido, pagas: FormaPagamentoPedido[]): Partial<Pedido> {
  const falta = faltaPagar({ ...pedido, pago: false, partesPagas: pagas });
  const forma_pagamento = (pagaPeloApp(pedido) ? null : pedido.forma_pagamento) ?? dinheiro;
  const formasPagamento = [...pagas, ...(falta ? partesDoPagamento({ ...pedido, forma_pagamento }, falta) : [])];
  return { pago: true, formasPagamento, forma_pagamento: null, tipoCartao: null, chavePix: null, partesPagas: null };
}
