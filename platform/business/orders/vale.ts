import { SEM_VENDA, StatusPedido, type Pedido } from '../../../app/orders/record/pedido';

export type Situado = Pick<Pedido, 'status' | 'pago' | 'cliente_solicitou' | 'pendenteNovo' | 'pendenteAgendamento'>;

/**
 * Whether an order counts: it was placed, or its customer has paid for it and it will be placed, and it has not come to nothing.
 * Of what the counter has only begun, somebody may say that it is paid.
 */
export function vale({ status, pago, cliente_solicitou, pendenteNovo, pendenteAgendamento }: Situado): boolean {
  if (SEM_VENDA.includes(status)) return false;
  return (
    status !== StatusPedido.emCadastro || Boolean((pago && cliente_solicitou) || pendenteNovo || pendenteAgendamento)
  );
}
