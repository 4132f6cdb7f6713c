import { TipoPedido, type Pedido } from './pedido';

/** What everybody calls the kind of an order. The one that its customer fetches is stored as "Levar". */
export function nomeDoTipo(tipo: Pedido['tipo']): string {
  return tipo === TipoPedido.levar ? 'Retirar' : (tipo ?? '');
}
