/** More than any business takes or weighs. Sums of such amounts stay exact, and one beyond it would spoil them for good. */
const MAXIMO = 1_000_000_000;

/**
 * Whether something that came from outside is a number to pay or weigh with. A text such as "5" is none: where amounts
 * are added up, it would be written behind the others.
 */
export function ehQuantia(valor: unknown): valor is number {
  return typeof valor === 'number' && valor >= 0 && valor <= MAXIMO;
}

/** The same for what is counted. */
export function ehContagem(valor: unknown): valor is number {
  return ehQuantia(valor) && Number.isSafeInteger(valor);
}
