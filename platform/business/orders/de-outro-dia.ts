import { Recusa } from '../../../app/core/recusa';
import { StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { Stored } from '../frame/plain-values';
import type { Turno } from '../hours/turno';

const UM_DIA_MS = 24 * 60 * 60 * 1000;

/**
 * Refuses to go on with an order that was left behind: nobody took it on in its shift, and in the last one nobody sees it; or
 * nobody did for a day, where a shift has no end.
 */
export function recusarDeOutroDia(
  { status, data_hora, data_insercao, agendamento }: Stored<Pedido>,
  turno: Turno | undefined,
  agora: Date,
): void {
  const deOutroTurno = Boolean(data_hora && turno?.inicio && data_hora < turno.inicio);
  const para = agendamento?.inicio ?? data_insercao ?? agora;
  if (status === StatusPedido.novo && (deOutroTurno || Number(agora) - Number(para) > UM_DIA_MS)) {
    throw new Recusa('O pedido é de outro dia e não pode mais ser alterado. Recomendamos que faça outro pedido.');
  }
}
