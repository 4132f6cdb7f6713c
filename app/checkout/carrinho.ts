import type { Timestamp } from 'firebase/firestore';
import { decimal } from '../core/dinheiro';
import type { ProdutoPedido } from '../orders/record/produto-pedido';
import { somaDasLinhas } from '../orders/record/soma-das-linhas';

/** What somebody is about to order: `carrinhos/{id}` of a business. Only whoever knows the id finds it. */
export interface Carrinho {
  id?: string;
  /** Sum of the lines. */
  total: number;
  /** In the order in which they were added. */
  produtos: ProdutoPedido[];
  /** Kept by the back end, which may write to people who left their cart. */
  enviouMsg?: boolean;
  dataCadastro?: Timestamp;
  /** The first account that saved it, anonymous ones included. */
  uid?: string | null;
  /** Push token of a visitor without a customer document. */
  tokenNotificacao?: string | null;
}

export function novoCarrinho(): Carrinho {
  return { total: 0, produtos: [] };
}

/** The same cart with other lines. Its total always follows from them. */
export function comLinhas(carrinho: Carrinho, produtos: ProdutoPedido[]): Carrinho {
  return { ...carrinho, produtos, total: Math.max(decimal(somaDasLinhas(produtos)), 0) };
}
