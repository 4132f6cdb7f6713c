/** Those that command a printer, turn the writing round or, in a name, break the line. */
const SINAIS_DE_CONTROLE = /[\p{Cc}\u2028-\u202e\u2066-\u2069]+/gu;

/** What commands a printer is no part of a text. */
export function emUmaLinha(texto: string): string {
  return texto.replace(SINAIS_DE_CONTROLE, ' ');
}
