import { dinheiro, numero } from '../../core/dinheiro';
import type { ItemOpcao } from '../produto';

/** What a choice costs, and what it costs without its promotion, as customers read it. Nothing is said of what is free. */
export function precosExibidos({ preco, precoOriginal }: Pick<ItemOpcao, 'preco' | 'precoOriginal'>) {
  if (!numero(preco)) return {};
  return { preco: dinheiro(preco), precoOriginal: numero(precoOriginal) ? dinheiro(precoOriginal) : undefined };
}
