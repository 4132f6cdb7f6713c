import { procurarPor } from '../../../core/lists/procurar-por';
import type { Pedido } from '../../pedido';
import { rotuloDoTipo } from '../../rotulo-do-tipo';

/** The orders with that customer, table, number or kind. */
export const pesquisarPedidos = procurarPor<Pedido>((pedido) => [
  pedido.cliente?.nome,
  pedido.numero_mesa,
  pedido.numero,
  pedido.tipo && rotuloDoTipo(pedido),
]);
