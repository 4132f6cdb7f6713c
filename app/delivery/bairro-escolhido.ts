/** What the neighbourhood picker hands back. */
export interface BairroEscolhido {
  bairro: string;
  /** The customer typed a neighbourhood that the fee table does not have. */
  naoExiste?: boolean;
  /** For the staff: the fee as typed, or 0 when delivery is free. */
  valor?: string | number | null;
  gratis?: boolean;
}
