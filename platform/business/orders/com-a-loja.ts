import { ehRascunho } from '../../../app/orders/movimentos';
import { StatusPedido, TipoPedido, type Pedido } from '../../../app/orders/record/pedido';

type Situado = Pick<Pedido, 'status'> | undefined;

/** Its customer has not given it to the business yet: he is still choosing, or has to pay first. */
export function antesDaLoja(pedido: Situado): boolean {
  return pedido?.status === StatusPedido.emCadastro || pedido?.status === StatusPedido.aguardandoPagamento;
}

/** The business has the order, and can take it on at any moment. */
export function comALoja(pedido: Situado): boolean {
  return pedido?.status === StatusPedido.novo || pedido?.status === StatusPedido.agendado;
}

/** Nobody at the business has begun with it. One without a status is begun like any other. */
export function semResposta(pedido: Pick<Pedido, 'status'>): boolean {
  return !pedido.status || antesDaLoja(pedido) || comALoja(pedido);
}

/** Whether the staff sees it. On a table it does, wherever its order stands. */
export function aparece(pedido: Pick<Pedido, 'status' | 'tipo'>): boolean {
  return naMesa(pedido) || !ehRascunho(pedido);
}

export function naMesa({ tipo }: Pick<Pedido, 'tipo'>): boolean {
  return tipo === TipoPedido.consumir;
}
