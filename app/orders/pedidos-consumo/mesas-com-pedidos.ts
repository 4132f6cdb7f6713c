import type { Pedido } from '../../core/pedido';
import { recebePedidos, type Horario } from '../../hours/horario';
import type { Mesa } from '../mesa';
import { encerrado } from '../movimentos';

/** A table, and its open order if it has one. */
export interface MesaComPedido {
  m: Mesa;
  p?: Pedido;
}

/** Each table with its first open order of the shift. Once that has closed, all tables are free. */
export function mesasComPedidos(mesas: Mesa[], pedidos: Pedido[], turno: Horario | undefined): MesaComPedido[] {
  const abertos = recebePedidos(turno) ? pedidos.filter((pedido) => !encerrado(pedido)) : [];
  return mesas.map((m) => ({ m, p: abertos.find(({ numero_mesa }) => String(numero_mesa) === String(m.numero)) }));
}
