/** The service charge as its field holds it. In reais it is typed from the cents up, with a point: 5, 0, 0 gives "5.00". */
export function taxaDigitada(texto: string, emReais: boolean): string {
  return emReais ? digitarReais(texto) : digitarPorcentagem(texto);
}

/** The stored charge in that field. */
export function exibirValor(valor: number, emReais: boolean): string {
  return emReais ? valor.toFixed(2) : valor ? String(valor) : '';
}

function digitarReais(texto: string): string {
  const centavos = digitos(texto.replace(/^0/, '')).padStart(3, '0');
  return `${centavos.slice(0, -2)}.${centavos.slice(-2)}`;
}

function digitarPorcentagem(texto: string): string {
  const [inteira = '', fracao] = texto.split(/[.,]/);
  const inteiros = digitos(inteira.replace(/^0/, '')) || '0';
  if (fracao !== undefined) return `${inteiros}.${digitos(fracao)}`;
  return inteiros === '0' ? '' : inteiros;
}

function digitos(texto: string): string {
  return texto.replace(/\D/g, '');
}
