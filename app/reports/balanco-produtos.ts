import type { Timestamp } from 'firebase/firestore';

/** What was sold of each product on one day (`balancos_produtos`), by product id. The back end adds it up. */
export interface BalancoProdutos {
  /** Its first moment. */
  dia: Timestamp;
  produtos?: Record<string, BalancoDoProduto>;
}

export interface BalancoDoProduto extends Balanco {
  /** By option id, and in them by item id. */
  opcoes?: Record<string, { nome: string; itens?: Record<string, Balanco> }>;
}

export interface Balanco extends Vendido {
  nome: string;
  valorUnitario: number | string;
  /** The single sales, for reports on a part of the day. */
  intervalos?: (Vendido & { dataHora: Timestamp })[];
}

/** Units, or kilograms of what is sold by weight, and reais. */
export interface Vendido {
  quantidade?: number | string;
  peso?: number | string;
  total: number | string;
}
