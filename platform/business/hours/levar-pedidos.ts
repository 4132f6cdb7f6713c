import { terminouComPedidos, terminouComTurno } from '../../../app/hours/horario';
import type { Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import type { Stored } from '../frame/plain-values';
import { semResposta } from '../orders/com-a-loja';
import { EM_ANDAMENTO } from './finalizar-pedidos';
import { turnoAnterior, type Turno } from './turno';

/** What has waited longer was forgotten rather than left to do. */
const LIMITE_MS = 6 * 60 * 60 * 1000;

/**
 * The staff sees the orders of the current shift only. What is still under way when a shop opens again, such as one
 * that was closed by mistake or between lunch and dinner, therefore comes along.
 */
export function levarPedidos({ documents, duties }: Business): void {
  duties.follow<Turno>('horarios_caixa', ({ before, after, local, time }) => {
    if (!after?.inicio || before?.inicio) return;
    const anterior = turnoAnterior(documents, local, after.inicio);
    if (!anterior) return;
    const pedidos = `locais/${local}/pedidos`;
    const doAnterior = documents.find<Pedido>(pedidos, {
      where: { data_hora: anterior.inicio },
      only: ['status', 'pago', 'cliente_solicitou', 'impresso', 'agendamento', 'ultimoPasso'],
    });
    for (const pedido of doAnterior) {
      if (segue(pedido, anterior, time)) documents.update(`${pedidos}/${pedido.id}`, { data_hora: after.inicio });
    }
  });
}

/** Whether an order of the shift before belongs to the one that begins now. */
function segue(pedido: Stored<Pedido>, anterior: Turno, agora: Date): boolean {
  const { status, pago, cliente_solicitou, impresso, agendamento, ultimoPasso } = pedido;
  // Until then it was before everybody's eyes.
  const visto = Number(anterior.termino ?? 0);
  const mexido = Number(ultimoPasso ?? 0);
  // The report of that day has been read, and this is no sale of it.
  if (visto && mexido - visto > LIMITE_MS) return true;
  if (!EM_ANDAMENTO.includes(status)) return false;
  if (terminouComPedidos(anterior)) return !terminouComTurno(anterior, pedido);
  // What the business has entered, taken on or was paid for waits until somebody closes it, or calls it off.
  if (!cliente_solicitou || !semResposta(pedido) || impresso || pago) return true;
  // Nobody has waited since before he ordered, whatever slot the order names.
  const desde = Math.max(visto, mexido, Number(agendamento?.inicio ?? 0));
  return Number(agora) - desde < LIMITE_MS;
}
