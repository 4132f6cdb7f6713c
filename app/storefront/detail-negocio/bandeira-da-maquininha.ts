/*
 * Maps the free spelling of a card brand to the name of a picture, by looking it up in a table of
 * known spellings.
 */
import { normalizar } from '../../core/lists/texto-de-busca';

/**
 * Spellings are compared whole with normalised text, so they must stand here in lower case without
 * accents: 'Ticket alimentaçao' is found as 'ticket alimentacao'.
 */
const NOMES: Record<string, string[]> = {
  visa: ['visa'],
  mastercard: ['mastercard'],
  elo: ['elo'],
  amex: ['american express', 'american-express', 'american', 'amex'],
  aura: ['aura'],
  dinners: ['dinners', 'dinners-club', 'dinners club'],
  discover: ['discover', 'discovery'],
  hipercard: ['hipercard'],
  hiper: ['hiper'],
  jcb: ['jcb'],
  ticket: ['ticket', 'ticket alimentacao', 'ticket-alimentacao'],
  'vr-refeicao': ['vr', 'vr refeicao'],
  'vr-alimentacao': ['vr alimentacao'],
  alelo: ['alelo'],
  cabal: ['cabal'],
};

/** File name of the picture for a card brand as the business has written it down. */
export function bandeiraDaMaquininha(nome: string): string {
  const procurado = normalizar(nome.trim());
  return Object.keys(NOMES).find((arquivo) => NOMES[arquivo]!.includes(procurado)) ?? 'no-image';
}
