import { FormaPagamentoTipo } from '../../../app/core/business-document/local';
import { centavos } from '../../../app/core/dinheiro';
import { pagaPeloApp, pagoOnline } from '../../../app/orders/record/pago-online';
import { faltaPagar, partesDoPagamento } from '../../../app/orders/record/partes-pagas';
import { StatusPedido, type FormaPagamentoPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import { Cobrancas } from '../payment/cobrancas';

const DO_CLIENTE: (string | null)[] = [StatusPedido.emCadastro, StatusPedido.aguardandoPagamento];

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
    const comALoja = before && !DO_CLIENTE.includes(before.status);
    const cresceu = before?.pago && centavos(after.valor_total) > centavos(before.valor_total);
    const pagas = before?.partesPagas ?? [];

    // Nobody has been charged for an order that is only being entered.
    const { pago: cobrado = 0, forma } = (before && cobrancas.conta(change.local, change.id)) ?? {};
    const sobra = centavos(cobrado) - centavos(after.valor_total);
    // The staff may take something off. A customer pays exactly for what he orders.
    if (cobrado && pagas.every(noApp) && (comALoja ? sobra >= 0 : !sobra)) {
      return change.set({ pago: true, forma_pagamento: forma, ...(pagas.length && { partesPagas: null }) });
    }
    const semCobranca = change.byClient && pagoOnline(after) && !(before && pagoOnline(before));
    if (semCobranca || (cresceu && !comALoja)) return change.set({ pago: false });
    if (!before) return;

    const pagoAntes = () => partesDoPagamento(before, (pagaPeloApp(before) && cobrado) || before.valor_total);
    if (after.status === StatusPedido.finalizado) {
      if (cresceu && pagaPeloApp(before) && !after.formasPagamento?.some(noApp)) {
        // With a surcharge, and nobody may have said how that was paid.
        const forma_pagamento = pagaPeloApp(after) ? null : after.forma_pagamento;
        return change.set({ ...fechar({ ...after, forma_pagamento }, pagoAntes()) });
      }
      // On credit, the customer still has to come and pay.
      const fecha = after.partesPagas?.length && after.forma_pagamento !== FormaPagamentoTipo.prazo;
      if (fecha) change.set({ ...fechar(after, pagas) });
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
      // It was said by mistake, and the payments before it were not.
      change.set({ partesPagas: pagas.slice(0, -1) });
    }
  });
}

function noApp({ fp }: FormaPagamentoPedido): boolean {
  return pagaPeloApp({ forma_pagamento: fp });
}

/** All payments together, as those of a bill that was split. */
function fechar(pedido: Pedido, pagas: FormaPagamentoPedido[]): Partial<Pedido> {
  const falta = faltaPagar({ ...pedido, pago: false, partesPagas: pagas });
  const formasPagamento = [...pagas, ...(falta ? partesDoPagamento(pedido, falta) : [])];
  return { pago: true, formasPagamento, forma_pagamento: null, tipoCartao: null, chavePix: null, partesPagas: null };
}
