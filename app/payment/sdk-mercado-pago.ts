/** As much of the acquirer's browser SDK as the app uses. */
export type ConstrutorMercadoPago = new (chavePublica: string, opcoes: { locale: string }) => MercadoPago;

export interface MercadoPago {
  /**
   * `getCardBrand` sends at most six digits as `bin`, and takes an empty `results` as an unknown
   * brand.
   */
  getPaymentMethods(busca: { bin: string }): Promise<{ results: { id: string }[] }>;
  createCardToken(dados: DadosDoToken): Promise<TokenDoCartao>;
  cardForm(descricao: DescricaoDoForm): FormDoCartao;
}

export interface DadosDoToken {
  cardNumber?: string;
  cardholderName?: string | null;
  /**
   * `getToken` pads it to two digits, so '5' is sent as '05'.
   */
  cardExpirationMonth?: string;
  cardExpirationYear?: string;
  securityCode?: string;
  /** Of a card that the acquirer already holds. */
  cardId?: string;
  /**
   * Goes with the number or not at all; `getCardToken` takes more than 11 characters for a CNPJ.
   */
  identificationType?: 'CPF' | 'CNPJ';
  identificationNumber?: string;
}

export interface TokenDoCartao {
  /**
   * Sent to the back end in place of the card data when an order is charged.
   */
  id: string;
}

export interface DescricaoDoForm {
  amount: string;
  iframe: boolean;
  form: { id: string } & Record<string, string | { id: string; placeholder: string }>;
  callbacks: { onFormMounted: (erro?: unknown) => void };
}

export interface FormDoCartao {
  unmount(): void;
  getCardFormData(): { issuerId?: string };
}
