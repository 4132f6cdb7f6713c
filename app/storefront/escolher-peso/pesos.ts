import type { Produto } from '../../catalog/produto';
import { numero } from '../../core/dinheiro';
import { numeroLegivel } from '../../core/numero-legivel';

/** A weight to choose: in kg, and as people read it. */
export interface Peso {
  v: number;
  texto: string;
}

type Limites = Pick<Produto, 'minPeso' | 'maxPeso'>;

const GRAMAS = { menor: 10, menorMaximo: 50, maximo: 10_000 };

/**
 * The weights on offer between the least and the most of the product: little by little in steps of 5 grams, else 50,
 * 100 and so on. Where the stock is limited, nothing above it.
 */
export function pesosOferecidos(produto: Limites, estoque = Infinity): Peso[] {
  const [minimo, maximo] = [minimoEmGramas(produto), maximoEmGramas(produto, estoque)];
  const cabe = (gramas: number) => gramas >= minimo && gramas <= maximo;
  if (maximo <= 100) return passos(5, maximo, 5).filter(cabe).map(peso);
  const oferecidos = [...passos(50, 500, 50), ...passos(600, 900, 100), ...passos(1000, maximo, 100)].filter(cabe);
  // What lies above a whole kilo is offered together with it.
  const comQuilo = oferecidos.filter((gramas) => gramas < 1000 || Math.floor(gramas / 1000) * 1000 >= minimo);
  return (comQuilo.length ? comQuilo : oferecidos).map(peso);
}

function textoDoPeso(kg: number): string {
  const gramas = Math.round(kg * 1000);
  return gramas < 1000 ? `${gramas} gramas` : `${numeroLegivel(gramas / 1000)} kg`;
}

function minimoEmGramas({ minPeso }: Limites): number {
  return numero(minPeso) > 0 ? emGramas(numero(minPeso)) : GRAMAS.menor;
}

/** The stock limits only products that have a largest weight of their own. */
function maximoEmGramas({ maxPeso }: Limites, estoque: number): number {
  if (!(numero(maxPeso) > 0)) return GRAMAS.maximo;
  return numero(maxPeso) > estoque ? emGramas(estoque) : Math.max(emGramas(numero(maxPeso)), GRAMAS.menorMaximo);
}

function passos(de: number, ate: number, passo: number): number[] {
  return Array.from({ length: Math.max(Math.floor((ate - de) / passo) + 1, 0) }, (_, i) => de + i * passo);
}

function peso(gramas: number): Peso {
  return { v: gramas / 1000, texto: textoDoPeso(gramas / 1000) };
}

function emGramas(kg: number): number {
  return Math.round(kg * 1000);
}
