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
  /** How many more are open: two waiters may have begun at the same moment. They show one after the other. */
  outros: number;
}

/**
 * Each table with its first open order of the shift, and after them the open orders without a table in use. Guests pay
 * after the last orders were taken, too, unless the end of the shift finishes their bills.
 */
export function mesasComPedidos(mesas: Mesa[], pedidos: Pedido[], turno: Horario | null | undefined): LugarNoSalao[] {
  const aberto = (pedido: Pedido) => !encerrado(pedido) && !terminouComTurno(turno, pedido);
  const abertos = turno?.status ? pedidos.filter(aberto) : [];
  const naMesa = ({ numero }: Mesa) => abertos.filter(({ numero_mesa }) => String(numero_mesa) === String(numero));
  const lugares = mesas.map((mesa) => {
    const [pedido, ...outros] = naMesa(mesa);
    return { id: mesa.id, titulo: `MESA ${mesa.numero}`, mesa, pedido, outros: outros.length };
  });
  const sentados = new Set(mesas.flatMap(naMesa));
  const semMesa = abertos.filter((pedido) => !sentados.has(pedido));
  return [...lugares, ...semMesa.map((pedido) => ({ id: pedido.id!, titulo: tituloDe(pedido), pedido, outros: 0 }))];
}

function tituloDe({ numero_mesa, cliente, numero }: Pedido): string {
  return numero_mesa ? `MESA ${numero_mesa}` : (cliente?.nome ?? `N. ${numero ?? ''}`);
}
