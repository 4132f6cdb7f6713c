import type { ProdutoPedido } from './produto-pedido';

type Linha = Pick<ProdutoPedido, 'opcoes'> & { produto: object };

/** The lines of a stored order. Older and imported ones may have none at all, or lack the product or the choices. */
export function linhasGuardadas<T extends Linha>(produtos: (T | null)[] | null | undefined): T[] {
  const linhas = Array.isArray(produtos) ? produtos.filter((linha) => linha !== null) : [];
  return linhas.map((linha) => ({ ...linha, produto: linha.produto ?? {}, opcoes: linha.opcoes ?? [] }));
}
