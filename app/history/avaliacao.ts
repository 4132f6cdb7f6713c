/** What a customer says about an order: `avaliacoes/{id}` of a business. */
export interface Avaliacao {
  id: string;
  estrelas: number;
  /** The business does not show it to others. */
  ocultar?: boolean | null;
}
