import { decimal, numero } from '../core/dinheiro';
import type { Pedido } from '../orders/record/pedido';
import { somaDasLinhas } from '../orders/record/soma-das-linhas';
import type { Cupom } from './cupom';
import { abaixoDoMinimo, descontarCupom, recusaPromocao } from './regras-do-cupom';

/**
 * What the coupon of an order still takes off it when its lines are others. It gives its part of what is ordered, and nothing
 * where it would be refused.
 */
export function cupomQueFica(
  cupom: Cupom,
  antes: Pick<Pedido, 'produtos' | 'valor_entrega' | 'desc' | 'cupom'>,
  { produtos }: Pick<Pedido, 'produtos'>,
): number {
  const dado = numero(antes.cupom);
  const valor_entrega = numero(antes.valor_entrega);
  const reducaoDe = (linhas: Pedido['produtos']): number => {
    const cheio = { valor_total: somaDasLinhas(linhas) + valor_entrega - numero(antes.desc), valor_entrega };
    if (abaixoDoMinimo(cheio, cupom) || recusaPromocao({ produtos: linhas }, cupom)) return 0;
    return descontarCupom(cheio, cupom)?.reducao ?? 0;
  };
  const [toda, agora] = [reducaoDe(antes.produtos), reducaoDe(produtos)];
  // For what was ordered it would be refused by now, such as since it is fetched: for less it gives no more than for that.
  if (!toda && somaDasLinhas(produtos) < somaDasLinhas(antes.produtos)) return Math.min(dado, agora);
  // A dish that was added since has not made it give more, and takes nothing with it.
  return agora < toda ? decimal(Math.max((dado * agora) / toda, Math.min(dado, agora))) : dado;
}
