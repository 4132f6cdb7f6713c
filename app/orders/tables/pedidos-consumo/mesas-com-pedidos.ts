import { terminouComTurno, type Horario } from '../../../hours/horario';
import { encerrado } from '../../movimentos';
import type { Pedido } from '../../record/pedido';
import type { Mesa } from '../mesa';

/** A place in the dining room, and its open order if it has one. */
export interface LugarNoSalao {
  id: string;
  titulo: string;
  /** Missing where an order belongs to none of the tables in use. */
  mesa?: Mesa;
  pedido?: Pedido;
}

/**
 * Each table with its first open order of the shift, and after them all others: what is open behind another one, or without a
 * table in use, would be paid to nobody. Guests pay after the last orders were taken, too, unless the end of the shift finishes
 * their bills.
 */
export function mesasComPedidos(mesas: Mesa[], pedidos: Pedido[], turno: Horario | null | undefined): LugarNoSalao[] {
  const aberto = (pedido: Pedido) => !encerrado(pedido) && !terminouComTurno(turno, pedido);
  const abertos = turno?.status ? pedidos.filter(aberto) : [];
  const lugares = mesas.map((mesa): LugarNoSalao => {
    const pedido = abertos.find(({ numero_mesa }) => String(numero_mesa) === String(mesa.numero));
    return { id: mesa.id, titulo: `MESA ${mesa.numero}`, mesa, pedido };
  });
  const sentados = new Set(lugares.map(({ pedido }) => pedido));
  const outros = abertos.filter((pedido) => !sentados.has(pedido));
  return [...lugares, ...outros.map((pedido) => ({ id: pedido.id!, titulo: tituloDe(pedido), pedido }))];
}

function tituloDe({ numero_mesa, cliente, numero }: Pedido): string {
  return numero_mesa ? `MESA ${numero_mesa}` : (cliente?.nome ?? `N. ${numero ?? ''}`);
}
