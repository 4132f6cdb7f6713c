import type { Pedido } from '../../app/orders/record/pedido';
import type { Business } from '../business/business';
import { vale } from '../business/orders/vale';
import { lerConsumo, somarConsumo } from './consumo';
import { emMilesimos } from './milesimos';
import type { VinculoEmEstoque } from './vinculos-guardados';

/**
 * How much of a stock item an order can have, in thousandths: what is left, and what it has taken. What is in a placed
 * order stays in it, even if the stock did not count it then.
 */
export function aoAlcance(
  { movimentos, vinculos }: Pick<Business, 'movimentos' | 'vinculos'>,
  local: string,
  id: string,
  pedido: Pedido | undefined,
): (vinculo: VinculoEmEstoque) => number {
  const tomado = movimentos.doPedido(local, id);
  const colocado = somarConsumo(pedido && vale(pedido) ? lerConsumo(vinculos, local, pedido.produtos) : []);
  return (vinculo) =>
    Math.max((tomado.get(vinculo.insumoId) ?? 0) + emMaos(vinculo), colocado.get(vinculo.insumoId) ?? 0);
}

/** More may have been sold than there was. */
export function emMaos({ emEstoque }: VinculoEmEstoque): number {
  return Math.max(emMilesimos(emEstoque), 0);
}
