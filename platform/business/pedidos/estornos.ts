import { StatusPagamento, StatusPedido, type Pedido } from '../../../app/core/pedido';
import type { Business } from '../business';

/** Gives the money back when an order that was paid in the app is called off or deleted. */
export function estornos({ documents, duties }: Business): void {
  duties.on<Pedido>('pedidos', ({ before, after, local, id }) => {
    if (!vale(before) || vale(after)) return;
    const where = { pedido: id, status: StatusPagamento.confirmado };
    for (const pagamento of documents.find(`locais/${local}/pagamentos`, { where })) {
      documents.update(`locais/${local}/pagamentos/${pagamento.id}`, { status: StatusPagamento.estornado });
    }
  });
}

function vale(pedido: Pedido | undefined): boolean {
  return !!pedido && pedido.status !== StatusPedido.cancelado && pedido.status !== StatusPedido.rejeitado;
}
