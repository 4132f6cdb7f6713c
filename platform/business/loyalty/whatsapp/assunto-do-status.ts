import { StatusPedido } from '../../../../app/orders/record/pedido';

/** What is said when an order comes to this. */
export const assuntoDoStatus: Record<string, string> = {
  [StatusPedido.novo]: 'PedidoNovo',
  [StatusPedido.agendado]: 'PedidoAgendado',
  [StatusPedido.confirmado]: 'PedidoConfirmado',
  [StatusPedido.andamento]: 'PedidoAndamento',
  [StatusPedido.entregando]: 'PedidoEntrega',
  [StatusPedido.prontoRetirar]: 'PedidoRetirar',
  [StatusPedido.finalizado]: 'AvaliarPedido',
  [StatusPedido.cancelado]: 'PedidoCancelado',
  [StatusPedido.rejeitado]: 'PedidoRejeitado',
};
