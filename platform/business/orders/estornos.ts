import { SEM_VENDA, StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import { Cobrancas } from '../payment/cobrancas';

const ESPERANDO: (string | null | undefined)[] = [StatusPedido.emCadastro, StatusPedido.aguardandoPagamento];
const COM_A_LOJA: (string | null | undefined)[] = [StatusPedido.novo, StatusPedido.agendado];

/** Gives the money back when an order that was paid in the app is called off or deleted. */
export function estornos(business: Business): void {
  const cobrancas = new Cobrancas(business);
  business.duties.follow<Pedido>('pedidos', ({ before, after, local, id }) => {
    const cancelou = vale(before) && !vale(after);
    // Whoever has paid in the app and then places another order, to be paid at the door, would pay twice.
    const pagaDepois = ESPERANDO.includes(before?.status) && COM_A_LOJA.includes(after?.status) && !after?.pago;
    if (cancelou || pagaDepois) cobrancas.desfazer(local, id);
  });
}

function vale(pedido: Pedido | undefined): boolean {
  return !!pedido && !SEM_VENDA.includes(pedido.status);
}
