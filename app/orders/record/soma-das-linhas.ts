import { numero } from '../../core/dinheiro';

/** What the lines of an order cost together. Older apps have stored amounts as text, or no lines at all. */
export function somaDasLinhas(linhas: readonly ({ valor: number } | null)[] | null | undefined): number {
  return (linhas ?? []).reduce((soma, linha) => soma + numero(linha?.valor), 0);
}
