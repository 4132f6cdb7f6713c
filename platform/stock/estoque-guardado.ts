import type { Memory } from '../business/frame/memory';

/** Products and option items have a stock each. */
export type Estocado = 'produtos' | 'itens';

/** How many units can still be sold of a product or option item: from its own stock, or as far as its parts last. */
export interface Disponivel {
  quantidade: number;
  vinculo: 'Proprio' | 'Usa';
}

/** What an order takes from the stock, by the id of the product or option item. */
export type Consumo = Record<Estocado, Record<string, number>>;

export const semConsumo: Consumo = { produtos: {}, itens: {} };

export function chaveDaConfiguracao(local: string): string {
  return `estoque/${local}/configuracao`;
}

/** Where the quantities of a business are kept, by the id of the product or item. */
export function chaveDisponivel(local: string, de: Estocado): string {
  return `estoque/${local}/disponivel/${de}`;
}

export function lerDisponiveis(memory: Memory, local: string, de: Estocado): Record<string, Disponivel> {
  return memory.get<Record<string, Disponivel>>(chaveDisponivel(local, de)) ?? {};
}

/** Where it is kept what a stored order has taken so far. */
export function chaveDoConsumo(local: string, pedido: string): string {
  return `estoque/${local}/consumo/${pedido}`;
}

export function lerConsumo(memory: Memory, local: string, pedido: string): Consumo {
  return memory.get<Consumo>(chaveDoConsumo(local, pedido)) ?? semConsumo;
}
