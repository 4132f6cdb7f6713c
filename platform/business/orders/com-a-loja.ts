import { StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { Stored } from '../frame/plain-values';
import type { Turno } from '../hours/turno';

const UM_DIA_MS = 24 * 60 * 60 * 1000;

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

export const DE_OUTRO_DIA = 'O pedido é de outro dia e não pode mais ser alterado. Recomendamos que faça outro pedido.';

/** Nobody took it on in its shift, and in the last one nobody sees it; or nobody did for a day, where a shift has no end. */
export function ficouParaTras(
  { status, data_hora, data_insercao, agendamento }: Stored<Pedido>,
  turno: Turno | undefined,
  agora: Date,
): boolean {
  const deOutroTurno = Boolean(data_hora && turno?.inicio && data_hora < turno.inicio);
  const para = agendamento?.inicio ?? data_insercao ?? agora;
  return status === StatusPedido.novo && (deOutroTurno || Number(agora) - Number(para) > UM_DIA_MS);
}
