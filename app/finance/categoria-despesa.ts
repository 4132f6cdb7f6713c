/** The lines of the income statement that expenses belong to, in the order of every list of choices. */
export const GrupoDRE = {
  impostos: 'Imposto',
  operacional: 'Operacional',
  pessoal: 'Pessoal',
  financeiro: 'Financeiro',
  comercial: 'Comercial',
} as const;

/** What an expense is for (`categorias_despesa`). */
export interface CategoriaDespesa {
  id: string;
  descricao: string;
  /** Name of the `GrupoDRE` in which the income statement counts it. What belongs to none has "outro". */
  grupoDRE?: string | null;
}
