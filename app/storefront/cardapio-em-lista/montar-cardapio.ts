import type { Categoria } from '../../catalog/categoria';
import { ordenar } from '../../catalog/ordenar';
import type { ProdutoExibido } from '../../catalog/preparar-para-exibir';
import { agrupar } from '../../core/agrupar';

export const DESTAQUES = 'destaques';

/** A category with its products. The highlights are one too, without products of its own: they show in a carousel. */
export interface Secao {
  id: string;
  descricao: string;
  produtos: ProdutoExibido[];
}

/**
 * The whole menu in sections, for categories in the order given. `nomeDestaques` is missing when the business
 * highlights nothing. A highlighted product shows only up there, unless it may repeat.
 */
export function montarCardapio(categorias: Categoria[], produtos: ProdutoExibido[], nomeDestaques?: string): Secao[] {
  const temDestaques = nomeDestaques !== undefined && produtos.some(({ destaque }) => destaque);
  const listados = produtos.filter(
    ({ destaque, podeRepetirDestaque }) => !temDestaques || !destaque || podeRepetirDestaque,
  );
  const porCategoria = agrupar(listados, ({ categoria }) => categoria?.id);
  const secoes = categorias.flatMap(({ id, descricao }) => {
    const daCategoria = porCategoria.get(id);
    return daCategoria ? [{ id: id!, descricao, produtos: ordenar(daCategoria, ({ nome }) => nome) }] : [];
  });
  if (!temDestaques) return secoes;
  // A menu of nothing but highlights is still a menu.
  if (!secoes.length) return montarCardapio(categorias, produtos);
  return [{ id: DESTAQUES, descricao: nomeDestaques, produtos: [] }, ...secoes];
}

/** The first products of the menu, in their sections: a long menu is drawn a part at a time. */
export function primeirosProdutos(secoes: Secao[], quantos: number): Secao[] {
  const inicio: Secao[] = [];
  let faltam = quantos;
  for (const secao of secoes) {
    if (faltam <= 0) break;
    inicio.push(secao.produtos.length > faltam ? { ...secao, produtos: secao.produtos.slice(0, faltam) } : secao);
    faltam -= secao.produtos.length;
  }
  return inicio;
}

/** The products of a section in parts of up to `tamanho`, so that the browser never has to lay out a long one at once. */
export function emPartes(produtos: ProdutoExibido[], tamanho: number): ProdutoExibido[][] {
  const quantas = Math.ceil(produtos.length / tamanho);
  return Array.from({ length: quantas }, (_, i) => produtos.slice(i * tamanho, (i + 1) * tamanho));
}
