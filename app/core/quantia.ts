/**
 * Whether something that came from outside is a number to pay or weigh with. A text such as "5" is none: where amounts
 * are added up, it would be written behind the others.
 */
export function ehQuantia(valor: unknown): valor is number {
  return typeof valor === 'number' && Number.isFinite(valor) && valor >= 0;
}

/** The same for what is counted. */
export function ehContagem(valor: unknown): valor is number {
  return ehQuantia(valor) && Number.isSafeInteger(valor);
}
