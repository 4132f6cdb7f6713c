import { FormaPagamentoTipo } from '../../../app/core/business-document/local';
import { pagaPeloApp } from '../../../app/orders/pago-online';
import { StatusPedido, type Pedido } from '../../../app/orders/pedido';
import type { Business } from '../business';

/**
 * What is paid when it is handed over has been paid once the order is finished, also when nobody has said how. So the
 * sales of an evening are what its cash register holds.
 */
export function pagamentoAoFinalizar({ duties }: Business): void {
  duties.complete<Pedido>('pedidos', (change) => {
    const { before, after } = change;
    if (after.status !== StatusPedido.finalizado || before?.status === StatusPedido.finalizado) return;
    // Credit is paid later, and an online payment by its charge only.
    if (after.forma_pagamento !== FormaPagamentoTipo.prazo && !pagaPeloApp(after)) change.set({ pago: true });
  });
}
