/** What the neighbourhood picker hands back. */
export interface BairroEscolhido {
  bairro: string;
  /** Where it lies, as far as the fee table says so. */
  cidade?: string | null;
  uf?: string | null;
  /** The customer typed a neighbourhood that the fee table does not have. */
  naoExiste?: boolean;
  /** For the staff: the fee as typed, or 0 when delivery is free. */
  valor?: string | number | null;
  gratis?: boolean;
}
