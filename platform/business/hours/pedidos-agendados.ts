import type { Local } from '../../../app/core/business-document/local';
import { recebePedidos } from '../../../app/hours/horario';
import { StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import type { Found } from '../frame/documents';
import { attemptEach } from '../frame/timetable';
import { vagaDeOutroDia } from './agendamentos';
import { periodosEmCurso } from './periodo';
import { lerSemana } from './semana';
import { ultimoTurno, type Turno } from './turno';

const { agendado, novo } = StatusPedido;

/** An order that was scheduled for a later shift becomes a new one as soon as that shift runs. */
export function pedidosAgendados({ clock, documents, duties, memory, timetable }: Business): void {
  const chave = (local: string) => `agendados/${local}`;
  /** The start of the slot of each order that waits, by the order's id. */
  const esperando = (local: string) => memory.get<Record<string, string>>(chave(local)) ?? {};

  duties.follow<Pedido>('pedidos', ({ before, after, local, id, time }) => {
    if (before?.status !== agendado && after?.status !== agendado) return;
    const { [id]: _, ...outros } = esperando(local);
    // Without a slot for another day it is for now, and on no list until somebody calls it.
    const inicio = after?.status === agendado && (vagaDeOutroDia(after)?.inicio ?? time);
    memory.set(chave(local), inicio ? { ...outros, [id]: inicio.toISOString() } : outros);
  });

  timetable.every(1, () => {
    attemptEach(documents.find<Local>('locais'), chamar);
  });

  function chamar(local: Found<Local>): void {
    const pedidos = Object.entries(esperando(local.id));
    const turno = pedidos.length ? ultimoTurno(documents, local.id) : undefined;
    if (!recebePedidos(turno)) return;
    const limite = fimDoTurno(turno, local);
    // One whose time has passed, such as while the server was off, is for the staff to decide on.
    const daVez = pedidos.filter(([, inicio]) => new Date(inicio) < limite);
    attemptEach(daVez, ([id]) => {
      // The staff's list of a shift finds its orders by this date, and another one may have the same number there.
      const numero = local.config?.continuarNumeracao ? {} : { numero: undefined };
      documents.update(`locais/${local.id}/pedidos/${id}`, { status: novo, data_hora: turno.inicio, ...numero });
    });
  }

  /** A shift that was opened by hand has no planned end. It stands in for the opening periods that it runs through. */
  function fimDoTurno({ termino }: Turno, { id, timezone }: Found<Local>): Date {
    if (termino) return termino;
    const agora = clock.now();
    return periodosEmCurso(lerSemana(documents, id), agora, timezone).reduce((fim, abertura) => {
      return abertura.termino > fim ? abertura.termino : fim;
    }, agora);
  }
}
