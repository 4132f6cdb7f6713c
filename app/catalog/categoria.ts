import type { NotaFiscalProduto } from './nota-fiscal-produto';

/** A section of the menu: `categorias/{id}` of a business. */
export interface Categoria {
  id: string;
  descricao: string;
  status: StatusCategoria;
  /** Why it is off. Older apps do not store it. */
  desativado?: MotivoDesativado | null;
  /** Place in the menu. */
  ordem: number | null;
  /** Address and file name of the picture. */
  imagem?: string | null;
  nomeImg?: string | null;
  /** The compact menu shows the picture. */
  exibeImg?: boolean | null;
  /** Its products are made of ingredients. */
  aceitaIngredientes: boolean;
  exibeSubcategorias: boolean;
  subcategorias: Subcategoria[];
  /** One of its products is on promotion. Kept by the back end. */
  temPromocao?: boolean | null;
  /** Fiscal codes for the products that have none of their own. */
  notaFiscal?: NotaFiscalProduto | null;
  /** Ids of the printers that print its products. */
  impressorasAtivadas?: string[] | null;
}

export function novaCategoria(): Pick<
  Categoria,
  'ordem' | 'aceitaIngredientes' | 'exibeSubcategorias' | 'subcategorias'
> {
  return { ordem: null, aceitaIngredientes: true, exibeSubcategorias: false, subcategorias: [] };
}

export interface Subcategoria {
  /** Given when the category is saved. */
  id?: string;
  nome: string;
}

/** How ingredients name a category: exactly these two members. */
export interface ReferenciaCategoria {
  id: string;
  descricao: string;
}

export const StatusCategoria = { ativado: 'Ativado', desativado: 'Desativado' } as const;
export type StatusCategoria = (typeof StatusCategoria)[keyof typeof StatusCategoria];

/** Why a product or category is off: until the cash register is closed, or until the staff brings it back. */
export type MotivoDesativado = 'temporario' | 'permanente';
