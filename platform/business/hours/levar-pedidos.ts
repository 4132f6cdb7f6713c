import { terminouComPedidos } from '../../../app/hours/horario';
import { TipoPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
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
    // Where the end of a shift finishes its orders, only those are left to do that were entered or begun after it.
    const fim = terminouComPedidos(anterior) ? (anterior.termino ?? time).getTime() : 0;
    // Until then they were before everybody's eyes, such as the bill of a table that has sat there since noon.
    const visto = Number(anterior.termino ?? 0);
    const pedidos = `locais/${local}/pedidos`;
    const doAnterior = documents.find<Pedido>(pedidos, {
      where: { data_hora: anterior.inicio },
      only: ['status', 'tipo', 'mudouDeMesa', 'agendamento', 'ultimoPasso'],
    });
    for (const { id, status, tipo, mudouDeMesa, agendamento, ultimoPasso } of doAnterior) {
      const mexido = Number(ultimoPasso ?? 0);
      // Nobody has waited since before he ordered, whatever slot the order names.
      const desde = Math.max(visto, mexido, Number(agendamento?.inicio ?? 0));
      // The bill of a table waits until somebody closes it.
      const daMesa = tipo === TipoPedido.consumir || mudouDeMesa;
      const lembrado = Number(time) - desde < LIMITE_MS || daMesa;
      const segue = EM_ANDAMENTO.includes(status) && (fim ? mexido > fim : lembrado);
      // The report of that day has been read, and this is no sale of it.
      const muitoDepois = visto && mexido - visto > LIMITE_MS;
      if (segue || muitoDepois) documents.update(`${pedidos}/${id}`, { data_hora: after.inicio });
    }
  });
}
