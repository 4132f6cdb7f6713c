import { centavos } from '../../core/dinheiro';
import { lerLinhas } from './ler-pedido';
import type { Pedido } from './pedido';

/** Less of a product, or something cheaper of it: what a business may guard with its password. */
export function tirouProduto(before: Pick<Pedido, 'produtos'>, after: Pick<Pedido, 'produtos'>): boolean {
  const restam = porProduto(after);
  return [...porProduto(before)].some(([produto, { qnt, valor }]) => {
    const resta = restam.get(produto);
    return !resta || resta.qnt < qnt || resta.valor < valor;
  });
}

/** Units and cents of each product; what is sold by weight counts once for each line. */
function porProduto({ produtos }: Pick<Pedido, 'produtos'>): Map<string, { qnt: number; valor: number }> {
  const somas = new Map<string, { qnt: number; valor: number }>();
  for (const { produto, qnt = 1, peso, valor } of lerLinhas(produtos)) {
    const soma = somas.get(produto.id) ?? { qnt: 0, valor: 0 };
    somas.set(produto.id, { qnt: soma.qnt + (peso ? 1 : qnt), valor: soma.valor + centavos(valor) });
  }
  return somas;
}
