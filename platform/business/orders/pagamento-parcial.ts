import { FormaPagamentoTipo } from '../../../app/core/business-document/local';
import { centavos } from '../../../app/core/dinheiro';
import { faltaPagar, partesDoPagamento } from '../../../app/orders/record/partes-pagas';
import { pagaPeloApp } from '../../../app/orders/record/pago-online';
import { StatusPedido, type FormaPagamentoPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';

/** An order that grows after it was paid is no longer paid for. What was paid of it stays known until it is closed. */
export function pagamentoParcial({ duties }: Pick<Business, 'duties'>): void {
  duties.keep('pedidos', ['partesPagas']);

  duties.complete<Pedido>('pedidos', (change) => {
    const before = change.before as Pedido | undefined;
    const after = change.after as Pedido;
    if (!before) return;
    const pagas = before.partesPagas ?? [];
    if (after.status === StatusPedido.finalizado) {
      // On credit, the customer still has to come and pay.
      const fecha = after.partesPagas?.length && after.forma_pagamento !== FormaPagamentoTipo.prazo;
      if (fecha) change.set({ ...fechar(after, pagas) });
    } else if (before.pago && centavos(after.valor_total) > centavos(before.valor_total)) {
      // Such an order was paid for exactly as it is.
      if (pagaPeloApp(before)) return;
      const partesPagas = pagas.length ? pagas : partesDoPagamento(before, before.valor_total);
      change.set({ pago: false, partesPagas, formasPagamento: null, troco: null, troco_do_cliente: null });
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

/** All payments together, as those of a bill that was split. */
function fechar(pedido: Pedido, pagas: FormaPagamentoPedido[]): Partial<Pedido> {
  const falta = faltaPagar({ ...pedido, pago: false, partesPagas: pagas });
  const formasPagamento = [...pagas, ...(falta ? partesDoPagamento(pedido, falta) : [])];
  return { pago: true, formasPagamento, forma_pagamento: null, tipoCartao: null, chavePix: null, partesPagas: null };
}
