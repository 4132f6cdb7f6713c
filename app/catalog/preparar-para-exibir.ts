import { numero } from '../core/dinheiro';
import { podeSerPedido } from './choices/pode-ser-pedido';
import type { Produto } from './produto';

/** A product as customer screens show it, with prices as numbers. Never write one back. */
export interface ProdutoExibido extends Produto {
  preco: number;
  precoOriginal?: number | null;
}

/** What customers may see of a list: without what only the staff sells, and what has run out of its choices. */
export function prepararParaExibir(produtos: Produto[]): ProdutoExibido[] {
  return produtos
    .filter((produto) => !produto.vendaInterna && podeSerPedido(produto))
    .map(({ preco, precoOriginal, ...produto }) => ({
      ...produto,
      preco: numero(preco),
      precoOriginal: precoOriginal ? numero(precoOriginal) : null,
    }));
}
