import type { ItemIngrediente } from '../ingrediente';
import type { Escolhas } from './escolhas';

/** Of an extra without a limit of its own, and of every extra at the counter. */
export const LIMITE_DE_ADICIONAIS = 10;

/** Takes some of an ingredient out, or puts it back. It never changes the price. */
export function mudarIngrediente(escolhas: Escolhas, id: string, diferenca: 1 | -1): Escolhas {
  const ingredientes = mudar(escolhas.ingredientes, id, diferenca);
  // Whoever wants less of something wants no more of it either.
  const adicionais = escolhas.adicionais.map((adicional) =>
    estaReduzido(ingredientes, adicional) ? { ...adicional, qnt: 0 } : adicional,
  );
  return { ...escolhas, ingredientes, adicionais };
}

export function mudarAdicional(escolhas: Escolhas, id: string, diferenca: 1 | -1): Escolhas {
  return { ...escolhas, adicionais: mudar(escolhas.adicionais, id, diferenca) };
}

/** An ingredient that was reduced is no extra until it is back in full. */
export function adicionaisOferecidos({ adicionais, ingredientes }: Escolhas): ItemIngrediente[] {
  return adicionais.filter((adicional) => !estaReduzido(ingredientes, adicional));
}

export function podeTirar({ qnt, ingrediente }: ItemIngrediente): boolean {
  return qnt > 0 && ingrediente.permiteRemover !== false;
}

export function podeRepor({ qnt, default: padrao }: ItemIngrediente): boolean {
  return qnt < padrao;
}

/** Unless another limit is given, it is the ingredient's own. */
export function podeAdicionar(
  { qnt, ingrediente }: ItemIngrediente,
  limite = ingrediente.limiteAdicional ?? LIMITE_DE_ADICIONAIS,
): boolean {
  return qnt < limite;
}

/** Everything the product is made of was taken out, and nothing else came in. */
export function nadaRestou({ ingredientes, adicionais }: Escolhas): boolean {
  return ingredientes.length > 0 && [...ingredientes, ...adicionais].every(({ qnt }) => qnt === 0);
}

function estaReduzido(ingredientes: ItemIngrediente[], { ingrediente }: ItemIngrediente): boolean {
  return ingredientes.some((entrada) => entrada.ingrediente.id === ingrediente.id && podeRepor(entrada));
}

function mudar(entradas: ItemIngrediente[], id: string, diferenca: number): ItemIngrediente[] {
  return entradas.map((entrada) =>
    entrada.ingrediente.id === id ? { ...entrada, qnt: Math.max(entrada.qnt + diferenca, 0) } : entrada,
  );
}
