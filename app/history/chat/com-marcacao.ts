/** What a text may be formatted with. */
const MARCAS = 'a|b|br|div|em|i|li|ol|p|s|span|strong|u|ul';
const OUTRO_SINAL = new RegExp(`<(?!/?(?:${MARCAS})\\b[^<]*>)`, 'gi');

/** Keeps what only looks like HTML: "2 burgers <sem cebola>" would otherwise lose its last words. */
export function comMarcacao(texto: string): string {
  return texto.replace(OUTRO_SINAL, '&lt;');
}
