import type { Insumo, TipoVinculo, UnidadeMedida } from './insumo';

/** That a product is a stock item itself, or takes some of it. */
export interface InsumoProduto {
  produtoId: string;
  insumoId: string;
  insumo: Insumo;
  /** Of the stock item, in its unit, for one of the product. */
  quantidade: number;
  unidadeMedida: UnidadeMedida;
  vinculo: TipoVinculo;
}

/** The same of an option item, perhaps only in one product or option group. */
export interface InsumoItem extends Omit<InsumoProduto, 'produtoId'> {
  itemId: string;
  produtoId: string | null;
  opcaoId: string | null;
}

export type VinculoLido = InsumoProduto | InsumoItem;

/** A row of the links of a stock item, as they are saved. */
export interface VinculoProduto {
  id: string;
  nome: string;
  codigo: string;
  quantidade: number;
  /** In which the product is sold. */
  unidadeMedida: UnidadeMedida;
  vinculo: TipoVinculo;
}

export interface VinculoItem extends Pick<VinculoProduto, 'id' | 'nome' | 'quantidade' | 'vinculo'> {
  produtoId: string | null;
  opcaoId: string | null;
}

/** A row of what a product or option item is made of, as it is saved. */
export interface InsumoFichaTecnica {
  id: string;
  nome: string;
  quantidade: number;
  unidadeMedida: UnidadeMedida;
  produtoId: string | null;
  opcaoId: string | null;
}
