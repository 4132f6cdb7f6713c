/** Digits, and at most one comma or point before the decimals. */
const SIMPLES = /^\d+([.,]\d*)?$/;
const COM_MILHARES = /^[1-9]\d{0,2}(\.\d{3})+(,\d*)?$/;

/**
 * Reads a number that comes in one piece, from the clipboard or a document: "R$ 1.234,56", "12,5", "12.50".
 * Undefined for anything that is no number, has more decimals than the field, or could mean two numbers.
 */
export function lerNumero(texto: string, casas: number): number | undefined {
  const valor = texto.replace(/R\$|%|\s/g, '');
  const comMilhares = COM_MILHARES.test(valor);
  // With three decimals "1.250" may be one and a quarter.
  if (!comMilhares ? !SIMPLES.test(valor) : casas >= 3 && !valor.includes(',')) return undefined;
  const [inteiro, decimais = ''] = (comMilhares ? valor.replaceAll('.', '') : valor).split(/[.,]/);
  return decimais.length > casas ? undefined : Number(`${inteiro}.${decimais}`);
}

/** With a comma, and without thousands points: "1234,56". */
export function escreverNumero(valor: number, casas: number): string {
  return valor.toFixed(casas).replace('.', ',');
}
