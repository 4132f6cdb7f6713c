import type { OpcaoProduto, Produto } from '../../catalog/produto';

/** An option item may take a stock item only in this product, or only in this group. */
export interface Restricao {
  produtoId: string | null;
  opcaoId: string | null;
}

/** What a link can be limited to. */
export interface Cardapio {
  produtos: Pick<Produto, 'id' | 'nome' | 'opcoes'>[];
  opcoes: Pick<OpcaoProduto, 'id' | 'nome'>[];
}

// `outras` are the other links between the same option item and stock item. No two of them hold for the same place.

export function produtosPossiveis({ opcaoId }: Restricao, outras: Restricao[], { produtos }: Cardapio) {
  const usados = outras.filter((outra) => outra.opcaoId === opcaoId).map(({ produtoId }) => produtoId);
  return produtos.filter(({ id }) => !usados.includes(id));
}

export function opcoesPossiveis({ produtoId }: Restricao, outras: Restricao[], { produtos, opcoes }: Cardapio) {
  const usadas = outras.filter((outra) => outra.produtoId === produtoId).map(({ opcaoId }) => opcaoId);
  const livres = opcoes.filter(({ id }) => !usadas.includes(id));
  if (!produtoId) return livres;
  const doProduto = produtos.find(({ id }) => id === produtoId)?.opcoes ?? [];
  return livres.filter((opcao) => doProduto.some(({ id }) => id === opcao.id));
}

/** Without what no longer fits together: a product that is gone, or a group that the product does not have. */
export function limparRestricao(restricao: Restricao, outras: Restricao[], cardapio: Cardapio): Restricao {
  const { produtoId, opcaoId } = restricao;
  const possiveis = produtosPossiveis(restricao, outras, cardapio);
  const produto = possiveis.find(({ id }) => id === produtoId);
  if (produtoId && possiveis.length && (produto || !opcaoId)) {
    return { produtoId, opcaoId: produto?.opcoes?.some(({ id }) => id === opcaoId) ? opcaoId : null };
  }
  const semProduto = { produtoId: null, opcaoId };
  const cabe = opcoesPossiveis(semProduto, outras, cardapio).some(({ id }) => id === opcaoId);
  return { produtoId: null, opcaoId: cabe ? opcaoId : null };
}
