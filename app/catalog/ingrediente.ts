import type { ReferenciaCategoria } from './categoria';
import type { Produto } from './produto';

/** Something that products are made of, and that customers may have added: `ingredientes/{id}` of a business. */
export interface Ingrediente {
  id: string;
  nome: string;
  /** Price of one unit more, as text with a decimal comma. */
  preco: string;
  /** The categories whose products may use it. Queries compare the entries whole. */
  categorias: ReferenciaCategoria[];
  permiteAdicional: boolean;
  on: boolean;
  /** Most units that one product may carry more; 10 when missing. */
  limiteAdicional: number | null;
  /** Customers may leave it out; allowed when missing. */
  permiteRemover?: boolean | null;
}

export function novoIngrediente(): Pick<
  Ingrediente,
  'categorias' | 'permiteAdicional' | 'on' | 'limiteAdicional' | 'permiteRemover'
> {
  return { categorias: [], permiteAdicional: true, on: true, limiteAdicional: null, permiteRemover: true };
}

/** The copy of an ingredient that travels inside products and order lines. */
export interface IngredienteProduto {
  id: string;
  nome: string;
  preco: string;
  limiteAdicional?: number;
  permiteRemover?: boolean;
}

/** An ingredient of a product, or an extra on an order line. */
export interface ItemIngrediente {
  ingrediente: IngredienteProduto;
  qnt: number;
  /** The usual quantity; 0 for an extra. */
  default: number;
  ordem?: number | null;
}

/** What an ingredient leaves without a value stays out of the copy. */
export function copiarParaProduto({ id, nome, preco, ...opcionais }: Ingrediente): IngredienteProduto {
  const { limiteAdicional, permiteRemover } = opcionais;
  return {
    id: id!,
    nome,
    preco,
    ...((limiteAdicional ?? null) !== null && { limiteAdicional: limiteAdicional! }),
    ...((permiteRemover ?? null) !== null && { permiteRemover: permiteRemover! }),
  };
}

/**
 * Whether the ingredient may be added to products of that category. It may be dearer in another one, and cost nothing where
 * it is only part of a recipe.
 */
export function extraDe(
  { categoria }: Pick<Produto, 'categoria'>,
  ingrediente: Pick<Ingrediente, 'categorias'>,
): boolean {
  return categoriasDe(ingrediente).some(({ id }) => id === categoria?.id);
}

/** Those that can be read. Older apps have stored null where there are none, and others may have stored anything. */
export function categoriasDe({ categorias }: Partial<Ingrediente>): ReferenciaCategoria[] {
  return Array.isArray(categorias) ? categorias.filter(Boolean) : [];
}
