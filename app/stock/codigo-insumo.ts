import { numero } from '../core/dinheiro';
import type { Formato } from '../core/forms/mascaras';

const DIGITOS = 5;

/** The code of a stock item, 00123. Digits fill it from its end. */
export const formatoDoCodigo: Formato = {
  teclado: 'tel',
  mask: new RegExp(`^\\d{0,${DIGITOS + 1}}$`),
  preprocessors: [({ elementState, data }) => ({ elementState, data: data.replace(/\D/g, '') })],
  postprocessors: [
    ({ value }) => {
      const texto = value && codigoInsumo(value);
      return { value: texto, selection: [texto.length, texto.length] };
    },
  ],
};

/** The code that follows the highest one, or the next but so many. */
export function proximoCodigo(codigos: string[], pulados = 0): string {
  const maior = codigos.reduce((maior, codigo) => Math.max(maior, numero(codigo)), 0);
  return codigoInsumo(String(maior + 1 + pulados));
}

function codigoInsumo(digitado: string): string {
  return digitado.replace(/^0+/, '').slice(0, DIGITOS).padStart(DIGITOS, '0');
}
