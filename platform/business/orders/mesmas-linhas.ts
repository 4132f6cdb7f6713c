import { isDeepStrictEqual } from 'node:util';
import { lerLinhas } from '../../../app/orders/record/ler-pedido';
import type { Pedido } from '../../../app/orders/record/pedido';
import type { ProdutoPedido } from '../../../app/orders/record/produto-pedido';

/** Wherever the kitchen stands with them. Older lines get their ids when they are stored again. */
export function mesmasLinhas(...pedidos: [Pedido, Pedido]): boolean {
  const [antes, agora] = pedidos.map(({ produtos }) =>
    lerLinhas(produtos).map(({ id, statusProduto, ...linha }): Partial<ProdutoPedido> => linha),
  );
  return isDeepStrictEqual(antes, agora);
}
