import { centavos } from '../../core/dinheiro';
import { lerLinhas } from './ler-pedido';
import { SEM_VENDA, type Pedido } from './pedido';
import { StatusProduto } from './produto-pedido';

type Conta = Pick<Pedido, 'produtos'> & Partial<Pick<Pedido, 'status'>>;

interface Porcao {
  produto: string;
  /** When they were ordered. Older ones have no time. */
  momento?: number;
  unidades: number;
  /** Of one of them, in cents. */
  preco: number;
}

/**
 * Less of a product, or something cheaper of it: what a business may guard with its password. Whoever has eaten the dear
 * one still has when two cheap ones stand in its place, or one that the kitchen makes anew: at a table it makes what has a
 * new time.
 */
export function tirouProduto(before: Conta, after: Conta): boolean {
  const [eram, sao] = [porcoes(before), porcoes(after)];
  return eram.some((porcao) => comoEsta(sao, porcao) < comoEsta(eram, porcao));
}

/**
 * Units of the same product and time that cost as much, or more. Rounded, the price of one may miss it by a part of a cent.
 */
function comoEsta(porcoes: Porcao[], { produto, momento, preco }: Porcao): number {
  return porcoes
    .filter((outra) => outra.produto === produto && outra.preco > preco - 1)
    .filter((outra) => momento === undefined || outra.momento === momento)
    .reduce((soma, { unidades }) => soma + unidades, 0);
}

/** What is sold by weight counts once for each line. */
function porcoes({ produtos, status = null }: Conta): Porcao[] {
  return lerLinhas(produtos).flatMap(({ produto: { id: produto }, qnt = 1, peso, valor, ps, statusProduto }) => {
    // A line that was called off is out, unless it was so with the whole order.
    if (statusProduto === StatusProduto.cancelado && !SEM_VENDA.includes(status)) return [];
    const unidades = (!peso && qnt) || 1;
    const preco = centavos(valor) / unidades;
    // The first time may be that of several units.
    const [momento, ...outros] = ps.map(Number);
    return [
      { produto, momento, unidades: unidades - outros.length, preco },
      ...outros.map((outro) => ({ produto, momento: outro, unidades: 1, preco })),
    ];
  });
}
