import { recebePedidos, type Horario } from '../../../hours/horario';
import { encerrado } from '../../movimentos';
import type { Pedido } from '../../record/pedido';
import type { Mesa } from '../mesa';

/** A table, and its open order if it has one. */
export interface MesaComPedido {
  m: Mesa;
  p?: Pedido;
  /** How many more are open: two waiters may have begun at the same moment. They show one after the other. */
  outros: number;
}

/** Each table with its first open order of the shift. Once that has closed, all tables are free. */
export function mesasComPedidos(mesas: Mesa[], pedidos: Pedido[], turno: Horario | undefined): MesaComPedido[] {
  const abertos = recebePedidos(turno) ? pedidos.filter((pedido) => !encerrado(pedido)) : [];
  return mesas.map((m) => {
    const [p, ...outros] = abertos.filter(({ numero_mesa }) => String(numero_mesa) === String(m.numero));
    return { m, p, outros: outros.length };
  });
}
