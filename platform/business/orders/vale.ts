import { SEM_VENDA, StatusPedido, type Pedido } from '../../../app/orders/record/pedido';

/** Whether an order counts: it was placed, or it is paid for and will be placed, and it has not come to nothing. */
export function vale(pedido: Pick<Pedido, 'status' | 'pago' | 'pendenteNovo' | 'pendenteAgendamento'>): boolean {
  const { status, pago, pendenteNovo, pendenteAgendamento } = pedido;
  if (SEM_VENDA.includes(status)) return false;
  return status !== StatusPedido.emCadastro || Boolean(pago || pendenteNovo || pendenteAgendamento);
}
