import { StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { Stored } from '../frame/plain-values';
import type { Turno } from '../hours/turno';

type Situado = Pick<Pedido, 'status'> | undefined;

/** Its customer has not given it to the business yet: he is still choosing, or has to pay first. */
export function antesDaLoja(pedido: Situado): boolean {
  return pedido?.status === StatusPedido.emCadastro || pedido?.status === StatusPedido.aguardandoPagamento;
}

/** The business has the order, and can take it on at any moment. */
export function comALoja(pedido: Situado): boolean {
  return pedido?.status === StatusPedido.novo || pedido?.status === StatusPedido.agendado;
}

export const DE_OUTRO_DIA = 'O pedido é de outro dia e não pode mais ser alterado. Recomendamos que faça outro pedido.';

/** Nobody took it on in its shift, and in the last one nobody sees it. */
export function ficouParaTras(
  { status, data_hora }: Pick<Stored<Pedido>, 'status' | 'data_hora'>,
  turno: Turno | undefined,
): boolean {
  return status === StatusPedido.novo && Boolean(data_hora && turno?.inicio && data_hora < turno.inicio);
}
