import { SEM_VENDA, type Pedido } from '../../../app/orders/pedido';
import type { Business } from '../business';
import { Cobrancas } from '../payment/cobrancas';

/** Gives the money back when an order that was paid in the app is called off or deleted. */
export function estornos(business: Business): void {
  const cobrancas = new Cobrancas(business);
  business.duties.follow<Pedido>('pedidos', ({ before, after, local, id }) => {
    if (vale(before) && !vale(after)) cobrancas.desfazer(local, id);
  });
}

function vale(pedido: Pedido | undefined): boolean {
  return !!pedido && !SEM_VENDA.includes(pedido.status);
}
