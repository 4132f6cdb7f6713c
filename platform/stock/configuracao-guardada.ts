import type { ConfiguracaoEstoque } from '../../app/stock/configuracao-estoque';
import type { Memory } from '../business/frame/memory';

/** Undefined while the business keeps no stock. */
export function lerConfiguracao(memory: Memory, local: string): ConfiguracaoEstoque | undefined {
  return memory.get(chaveDaConfiguracao(local));
}

export function chaveDaConfiguracao(local: string): string {
  return `estoque/${local}/configuracao`;
}
