const ARQUIVOS: Record<string, string> = {
  master: 'mastercard',
  mastercard: 'mastercard',
  visa: 'visa',
  amex: 'amex',
  elo: 'elo',
  alelo: 'alelo',
  aura: 'aura',
  cabal: 'cabal',
  diners: 'diners',
  discover: 'discover',
  hiper: 'hiper',
  hipercard: 'hipercard',
  sodexo: 'sodexo',
  unionpay: 'unionpay',
  jcb: 'jcb',
};

/** Pictures of the card brands that an acquirer names. Brands without a picture are left out. */
export function logosDasBandeiras(nomes: string[]): string[] {
  const arquivos = nomes.map((nome) => ARQUIVOS[nome.toLowerCase()]).filter(Boolean);
  return arquivos.map((arquivo) => `assets/imgs/bandeiras/${arquivo}.png`);
}
