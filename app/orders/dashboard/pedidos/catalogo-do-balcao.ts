/*
 * Joins the active categories with the active products and emits both again whenever either
 * changes, though not before each has answered once.
 */
import { combineLatest, map, type Observable } from 'rxjs';
import type { Categoria } from '../../../catalog/categoria';
import type { CategoriaService } from '../../../catalog/categoria.service';
import type { Produto } from '../../../catalog/produto';
import type { ProdutoService } from '../../../catalog/produto.service';
import { agrupar } from '../../../core/agrupar';

export interface CatalogoDoBalcao {
  categorias: Categoria[];
  produtos: Produto[];
}

/** What the counter sells, live: the active categories in their order, and their active products in that same order. */
export function catalogoDoBalcao(
  categoriaService: CategoriaService,
  produtoService: ProdutoService,
): Observable<CatalogoDoBalcao> {
  return combineLatest([categoriaService.buscarAtivos(), produtoService.buscarAtivos()]).pipe(
    map(([ativas, produtos]) => {
      const categorias = categoriaService.ordenarCategorias(ativas);
      // Products are looked up by the categories on the list, so one whose category is not active
      // drops out. A category without products adds nothing, but stays among the categories.
      const porCategoria = agrupar(produtos, ({ categoria }) => categoria?.id);
      return {
        categorias,
        produtos: categorias.flatMap(({ id }) => produtoService.ordenar(porCategoria.get(id) ?? [])),
      };
    }),
  );
}
