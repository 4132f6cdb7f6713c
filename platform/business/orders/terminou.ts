import { StatusPedido, type Pedido } from '../../../app/orders/record/pedido';

const { finalizado } = StatusPedido;

/** Whether a change finishes the order. */
export function terminou<Depois extends Pick<Pedido, 'status'>>(
  before: Pick<Pedido, 'status'> | undefined,
  after: Depois | undefined,
): after is Depois & { status: typeof finalizado } {
  return after?.status === finalizado && before?.status !== finalizado;
}
