import { decimal, numero } from '../core/dinheiro';
import type { Pedido } from '../orders/record/pedido';
import { somaDasLinhas } from '../orders/record/soma-das-linhas';
import type { Cupom } from './cupom';
import { recusaDoConteudo } from './recusa-do-cupom';
import { descontarCupom } from './regras-do-cupom';

type Conta = Pick<Pedido, 'produtos' | 'valor_entrega' | 'desc'>;

/**
 * What the coupon of an order still takes off it once the staff has changed its lines or its fee. It gives its part of what is
 * ordered, and nothing where its customer would be refused it. `cupom` is missing when the business has deleted it since.
 */
export function cupomQueFica(cupom: Cupom | undefined, antes: Conta & Pick<Pedido, 'cupom'>, depois: Conta): number {
  const dado = numero(antes.cupom);
  const [era, ficou] = [semCupom(antes), semCupom(depois)];
  const [toda, agora] = [reducao(cupom, era), reducao(cupom, ficou)];
  if (!toda) {
    // It has other terms by now, or none. Of less it gives as much less.
    return ficou.valor_total < era.valor_total ? decimal((dado * ficou.valor_total) / era.valor_total) : dado;
  }
  // A dish that was added since has not made it give more, and takes nothing with it.
  return agora < toda ? decimal(Math.max((dado * agora) / toda, Math.min(dado, agora))) : dado;
}

function semCupom({ produtos, valor_entrega, desc }: Conta) {
  const taxa = numero(valor_entrega);
  return { produtos, valor_entrega: taxa, valor_total: Math.max(somaDasLinhas(produtos) + taxa - numero(desc), 0) };
}

function reducao(cupom: Cupom | undefined, pedido: ReturnType<typeof semCupom>): number {
  if (!cupom || recusaDoConteudo(cupom, pedido)) return 0;
  return descontarCupom(pedido, cupom)?.reducao ?? 0;
}
