import { normalizar } from '../core/lists/texto-de-busca';

/** A neighbourhood or city as it is compared: without accents, in lower case, no blanks around it. */
export function nomeDeLugar(nome: string | null | undefined): string {
  return normalizar(nome ?? '').trim();
}
