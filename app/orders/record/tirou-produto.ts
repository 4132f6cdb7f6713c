import { centavos } from '../../core/dinheiro';
import { lerLinhas } from './ler-pedido';
import { SEM_VENDA, type Pedido } from './pedido';
import { StatusProduto } from './produto-pedido';

type Conta = Pick<Pedido, 'produtos'> & Partial<Pick<Pedido, 'status'>>;

/** Less of a product, or something cheaper of it: what a business may guard with its password. */
export function tirouProduto(before: Conta, after: Conta): boolean {
  const restam = porProduto(after);
  return [...porProduto(before)].some(([produto, { qnt, valor }]) => {
    const resta = restam.get(produto);
    return !resta || resta.qnt < qnt || resta.valor < valor;
  });
}

/** Units and cents of each product; what is sold by weight counts once for each line. */
function porProduto({ produtos, status = null }: Conta): Map<string, { qnt: number; valor: number }> {
  const somas = new Map<string, { qnt: number; valor: number }>();
  for (const { produto, qnt = 1, peso, valor, statusProduto } of lerLinhas(produtos)) {
    // A line that was called off is out, unless it was so with the whole order.
    if (statusProduto === StatusProduto.cancelado && !SEM_VENDA.includes(status)) continue;
    const soma = somas.get(produto.id) ?? { qnt: 0, valor: 0 };
    somas.set(produto.id, { qnt: soma.qnt + (peso ? 1 : qnt), valor: soma.valor + centavos(valor) });
  }
  return somas;
}
