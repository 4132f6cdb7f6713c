import type { Fidelidade } from '../core/business-document/fidelidade';

/** What is bought and what is won, by the names that the business has given them. */
export function palavras(programa: Fidelidade) {
  const { textoAcumularSingular, textoAcumularPlural, textoGanharSingular, textoGanharPlural } = programa;
  return {
    acumular: escolher(textoAcumularSingular, textoAcumularPlural),
    ganhar: escolher(textoGanharSingular, textoGanharPlural),
    temTextos: Boolean(textoAcumularSingular && textoAcumularPlural && textoGanharSingular && textoGanharPlural),
  };
}

export function produtos(quantos: number): string {
  return quantos > 1 ? 'produtos' : 'produto';
}

function escolher(singular?: string | null, plural?: string | null): (quantos: number) => string {
  return (quantos) => (quantos > 1 ? plural : singular) || produtos(quantos);
}
