const ARQUIVOS: Record<string, string> = {
  master: 'mastercard',
  mastercard: 'mastercard',
  visa: 'visa',
  amex: 'amex',
  elo: 'elo',
  alelo: 'alelo',
  aura: 'aura',
  cabal: 'cabal',
  diners: 'dinersclub',
  discover: 'discover',
  hiper: 'hiper',
  hipercard: 'hipercard',
  sodexo: 'sodexo',
  unionpay: 'unionpay',
  jcb: 'jcb',
  default: 'no-image',
};

/** Picture of a card brand that an acquirer names; undefined for a brand without one. */
export function logoDaBandeira(nome: string | null | undefined): string | undefined {
  const arquivo = ARQUIVOS[(nome ?? '').toLowerCase()];
  return arquivo && `assets/imgs/bandeiras/${arquivo}.png`;
}

/** Brands without a picture are left out. */
export function logosDasBandeiras(nomes: string[]): string[] {
  return nomes.map(logoDaBandeira).filter((logo) => logo !== undefined);
}
