/** Takes the payments made in the app for the business: `adquirentes/{id}`. */
export interface Adquirente {
  id: string;
  nome: 'Cielo' | 'MercadoPago' | 'Pagar.me';
  /** What it can take. */
  tiposDePagamento: Record<TipoAdquirente, boolean>;
}

export type TipoAdquirente = 'credito' | 'debito' | 'alelo' | 'pix';
