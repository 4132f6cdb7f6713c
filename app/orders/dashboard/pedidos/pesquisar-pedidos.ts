import { procurarPor } from '../../../core/lists/procurar-por';
import type { Pedido } from '../../record/pedido';
import { rotuloDoTipo } from '../../record/rotulo-do-tipo';

/** The orders with that customer, table, number or kind. */
export const pesquisarPedidos = procurarPor<Pedido>((pedido) => [
  pedido.cliente?.nome,
  pedido.numero_mesa,
  pedido.numero,
  pedido.tipo && rotuloDoTipo(pedido),
]);
