import type { Endereco } from '../core/business-document/endereco';

/** What the address editor hands back, unless it was asked to return the bare address (`apenasRetornar`). */
export interface EnderecoEditado {
  endereco: Endereco;
  /** The customer typed a neighbourhood that the fee table does not have. */
  novoBairro?: boolean;
}
