/** What was sold in a period, the best sold first: by weight what is weighed, and then the others by their units. */
export interface ProdutosVendidos {
  produtos: ProdutoVendido[];
  itens: ItemVendido[];
}

export interface ProdutoVendido {
  id: string;
  nome: string;
  valorUnitario: number;
  quantidade: number;
  /** In kg, of what is sold by weight. */
  peso: number;
  total: number;
}

/** An item that was chosen with products: how often, and with which. */
export interface ItemVendido {
  id: string;
  nome: string;
  produtos: (ProdutoVendido & { nomeOpcao: string })[];
  quantidade: number;
}
