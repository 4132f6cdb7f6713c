import { centavos } from '../../core/dinheiro';
import type { Entregador } from '../../orders/deliverers/entregador';
import { TipoPedido, type Pedido } from '../../orders/pedido';

/** What one deliverer took out; null for the orders that nobody is named for. */
export interface Entregas {
  entregador: Entregador | null;
  pedidos: Pedido[];
  /** Without a fee. */
  gratis: number;
  /** Of the fees, in reais. */
  total: number;
}

/** Every deliverer has a row, also without deliveries. Those without a deliverer come first, if there are any. */
export function entregasPorEntregador(pedidos: readonly Pedido[], entregadores: Entregador[]): Entregas[] {
  const entregues = pedidos.filter(foiEntregue);
  const semEntregador = entregues.filter(({ entregador }) => !entregador);
  return [
    ...(semEntregador.length ? [somar(null, semEntregador)] : []),
    ...entregadores.map((entregador) => {
      return somar(
        entregador,
        entregues.filter((pedido) => pedido.entregador?.id === entregador.id),
      );
    }),
  ];
}

/** Older orders do not say what they are: a fee tells it. */
function foiEntregue({ tipo, valor_entrega }: Pedido): boolean {
  return tipo ? tipo === TipoPedido.entregar : Boolean(valor_entrega);
}

function somar(entregador: Entregador | null, pedidos: Pedido[]): Entregas {
  return {
    entregador,
    pedidos,
    gratis: pedidos.filter(({ valor_entrega }) => !valor_entrega).length,
    total: pedidos.reduce((soma, { valor_entrega }) => soma + centavos(valor_entrega), 0) / 100,
  };
}
