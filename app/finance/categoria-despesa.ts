/** What an expense is for (`categorias_despesa`). */
export interface CategoriaDespesa {
  id: string;
  descricao: string;
  /** Where the income statement counts it. */
  grupoDRE?: string | null;
}
