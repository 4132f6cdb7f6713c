import { semPais } from '../sem-pais';
import { normalizar } from './texto-de-busca';

type Texto = string | number | null | undefined;

/** Finds the items that a person may mean. */
export type Procurar<T> = (itens: T[], digitado: string) => T[];

/**
 * Finds the items of which one text contains what was typed. "jose" finds "José", and "4199" finds "(41) 99999-8888".
 * `textos` gives what people may know an item by.
 */
export function procurarPor<T>(textos: (item: T) => Texto[]): Procurar<T> {
  return (itens, digitado) => {
    const procurado = normalizar(digitado).trim();
    if (!procurado) return itens;
    const digitos = soDigitos(semPais(procurado));
    return itens.filter((item) =>
      textos(item).some((valor) => {
        const texto = normalizar(String(valor ?? ''));
        return texto.includes(procurado) || (digitos && soDigitos(texto)?.includes(digitos));
      }),
    );
  };
}

/** The digits of a masked number; undefined for any other text. */
function soDigitos(texto: string): string | undefined {
  return /\p{L}/u.test(texto) ? undefined : texto.replace(/\D/g, '');
}
