import { numero } from '../core/dinheiro';
import type { Produto } from './produto';

/** A product as customer screens show it, with prices as numbers. Never write one back. */
export interface ProdutoExibido extends Produto {
  preco: number;
  precoOriginal?: number | null;
}

/** What customers may see of a list: without the products that only the staff sells. */
export function prepararParaExibir(produtos: Produto[]): ProdutoExibido[] {
  return produtos
    .filter(({ vendaInterna }) => !vendaInterna)
    .map(({ preco, precoOriginal, ...produto }) => ({
      ...produto,
      preco: numero(preco),
      precoOriginal: precoOriginal ? numero(precoOriginal) : null,
    }));
}
