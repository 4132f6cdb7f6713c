import { normalizar } from '../core/lists/texto-de-busca';

/** A neighbourhood or city as it is compared: without accents and signs that have no width, in lower case, no blanks around it. */
export function nomeDeLugar(nome: string | null | undefined): string {
  return normalizar(nome ?? '')
    .replace(/\p{Cf}/gu, '')
    .trim();
}
