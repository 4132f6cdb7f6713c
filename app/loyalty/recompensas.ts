import type { Usuario } from '../accounts/usuario';
import type { Fidelidade } from '../core/business-document/fidelidade';
import type { ProdutoPedido } from '../orders/record/produto-pedido';

type Comprador = Pick<Usuario, 'scoreProdutos'> | null | undefined;
type Linhas = Pick<ProdutoPedido, 'produto' | 'qnt' | 'qntResgatado'>[];

/** Whether customers earn products by the number of products they buy. */
export function premiaProdutos(fidelidade: Fidelidade | undefined): fidelidade is Fidelidade {
  return fidelidade?.on === true && fidelidade.tipo === 'produto';
}

/** Units that the customer has earned: 25 products give two at a goal of ten. */
export function recompensasDisponiveis(
  { qntProdutos, qntProdutosParaGanhar }: Fidelidade,
  comprador: Comprador,
): number {
  if (!qntProdutos) return 0;
  return Math.floor((comprador?.scoreProdutos ?? 0) / qntProdutos) * (qntProdutosParaGanhar ?? 0);
}

/** Units in these lines that are taken as a reward. */
export function unidadesResgatadas(linhas: Linhas): number {
  return linhas.reduce((soma, { qntResgatado }) => soma + (qntResgatado ?? 0), 0);
}

/** Units that will count towards the next reward. What is sold by weight counts as one. */
export function unidadesAcumulando(linhas: Linhas): number {
  return linhas.filter(({ produto }) => produto.fidelidade?.acumular).reduce((soma, { qnt }) => soma + (qnt ?? 1), 0);
}

/** Products still to be bought until the goal, with those of the cart bought already. */
export function faltamParaGanhar({ qntProdutos }: Fidelidade, comprador: Comprador, linhas: Linhas): number {
  return Math.max(qntProdutos - (comprador?.scoreProdutos ?? 0) - unidadesAcumulando(linhas), 0);
}

/** What so many units taken as a reward cost: with two products won for ten bought, three cost fifteen. */
export function custoDasRecompensas(
  { qntProdutos, qntProdutosParaGanhar }: Pick<Fidelidade, 'qntProdutos' | 'qntProdutosParaGanhar'>,
  unidades: number,
): number {
  return Math.ceil((unidades * (qntProdutos || 0)) / (qntProdutosParaGanhar || 1));
}
