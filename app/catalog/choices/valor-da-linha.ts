import { decimal, numero } from '../../core/dinheiro';
import type { ProdutoPedido } from '../../orders/record/produto-pedido';
import { Medida, type Produto } from '../produto';
import { precoDoPeso } from './preco-das-escolhas';

export function vendidoPorPeso({ medida }: Pick<Produto, 'medida'>): boolean {
  return (medida ?? Medida.unidade) !== Medida.unidade;
}

/** A quantity that can be ordered: whole, from 1 to 9999. Anything else counts as 1. */
export function qntValida(qnt: string | number | null | undefined): number {
  const lida = numero(qnt);
  return lida > 1 && lida <= 9999 ? Math.round(lida) : 1;
}

/** A weight in kg as lines keep it. Small ones are sold in steps of 5 grams, which two decimals cannot hold. */
export function pesoValido(peso: string | number | null | undefined): number {
  const lido = numero(peso);
  return lido > 0 ? decimal(lido, lido < 0.1 ? 3 : 2) : 1;
}

/** What a line costs, whenever it is asked. What is taken as a reward costs nothing. */
export function valorDaLinha({ produto, qnt, peso, qntResgatado }: Omit<ProdutoPedido, 'valor'>): number {
  const preco = numero(produto.preco);
  if (!vendidoPorPeso(produto)) return decimal(preco * Math.max((qnt ?? 1) - (qntResgatado ?? 0), 0));
  return qntResgatado ? 0 : precoDoPeso(peso!, numero(produto.precoInicial) || preco, preco);
}
