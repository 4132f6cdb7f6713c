import { semPais } from '../../../app/core/sem-pais';

/**
 * The number as it is written everywhere, "(41) 99999-8888"; undefined where nobody can be called. Older apps have stored
 * some as numbers.
 */
export function celularReal(digitado: string | number | null | undefined): string | undefined {
  const numero = semPais(String(digitado ?? '')).replace(/\D/g, '');
  const [, ddd, inicio, fim] = /^([1-9]{2})(9\d{4}|[2-5]\d{3})(\d{4})$/.exec(numero) ?? [];
  return ddd && new Set(`${inicio}${fim}`).size > 1 ? `(${ddd}) ${inicio}-${fim}` : undefined;
}
