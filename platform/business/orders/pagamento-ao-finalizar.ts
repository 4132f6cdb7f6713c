import { FormaPagamentoTipo } from '../../../app/core/business-document/local';
import { pagaPeloApp } from '../../../app/orders/record/pago-online';
import { StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';

/**
 * What is paid when it is handed over has been paid once the order is finished, also when nobody has said how. So the
 * sales of an evening are what its cash register holds.
 */
export function pagamentoAoFinalizar({ duties }: Business): void {
  duties.complete<Pedido>('pedidos', (change) => {
    const { before, after, byClient } = change;
    if (after.status !== StatusPedido.finalizado || before?.status === StatusPedido.finalizado) return;
    const { forma_pagamento, formasPagamento } = after;
    // What the back end stores as closed from the first has a past of its own.
    const dita = Boolean(forma_pagamento || formasPagamento?.length);
    if (!dita && !before && !byClient) return;
    // Credit is paid later, and an online payment by its charge only.
    const naEntrega = formasPagamento?.length || !pagaPeloApp(after);
    if (naEntrega && forma_pagamento !== FormaPagamentoTipo.prazo) change.set({ pago: true });
  });
}
