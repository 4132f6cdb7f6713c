import { pagoOnline } from '../../../app/orders/record/pago-online';
import { SEM_VENDA, type Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import { Cobrancas } from '../payment/cobrancas';
import { antesDaLoja, comALoja } from './com-a-loja';

/** Gives the money back when an order that was paid in the app is called off or deleted. */
export function estornos(business: Business): void {
  const cobrancas = new Cobrancas(business);
  business.duties.follow<Pedido>('pedidos', ({ before, after, local, id }) => {
    const cancelou = vende(before) && !vende(after);
    // Whoever has paid in the app and then places another order, to be paid at the door or for nothing, would pay twice.
    const pagaDeOutroJeito = antesDaLoja(before) && comALoja(after) && !pagoOnline(after!);
    if (cancelou || pagaDeOutroJeito) cobrancas.desfazer(local, id);
  });
}

function vende(pedido: Pedido | undefined): boolean {
  return !!pedido && !SEM_VENDA.includes(pedido.status);
}
