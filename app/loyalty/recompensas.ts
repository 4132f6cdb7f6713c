import type { Usuario } from '../accounts/usuario';
import type { Fidelidade } from '../core/business-document/fidelidade';
import { numero } from '../core/dinheiro';
import type { ProdutoPedido } from '../orders/record/produto-pedido';

type Comprador = Pick<Usuario, 'scoreProdutos'> | null | undefined;
type Linhas = Pick<ProdutoPedido, 'produto' | 'qnt' | 'peso' | 'qntResgatado'>[];

/** In grams. */
const MENOR_PORCAO = 100;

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

/**
 * Units that will count towards the next reward: none of what is given away, and a promotion only where the business says so.
 * What is sold by weight counts as one, but nobody collects a hundred of them with a plate that he has weighed in crumbs.
 */
export function unidadesAcumulando({ aceitaPromocao }: Pick<Fidelidade, 'aceitaPromocao'>, linhas: Linhas): number {
  const contam = linhas.filter(({ produto }) => {
    return numero(produto.preco) && produto.fidelidade?.acumular && (aceitaPromocao || !produto.isPromocao);
  });
  const pesadas = contam.filter(({ peso }) => peso);
  const gramas = pesadas.reduce((soma, { peso }) => soma + Math.round(peso! * 1000), 0);
  const unidades = contam.reduce((soma, { qnt, peso }) => soma + (peso ? 0 : (qnt ?? 1)), 0);
  return unidades + Math.min(pesadas.length, Math.ceil(gramas / MENOR_PORCAO));
}

/** Products still to be bought until the goal, with those of the cart bought already. */
export function faltamParaGanhar(fidelidade: Fidelidade, comprador: Comprador, linhas: Linhas): number {
  const tem = (comprador?.scoreProdutos ?? 0) + unidadesAcumulando(fidelidade, linhas);
  return Math.max(fidelidade.qntProdutos - tem, 0);
}

/** What so many units taken as a reward cost: with two products won for ten bought, three cost fifteen. */
export function custoDasRecompensas(
  { qntProdutos, qntProdutosParaGanhar }: Pick<Fidelidade, 'qntProdutos' | 'qntProdutosParaGanhar'>,
  unidades: number,
): number {
  return Math.ceil((unidades * (qntProdutos || 0)) / (qntProdutosParaGanhar || 1));
}
