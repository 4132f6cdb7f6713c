import type { ConfigLocal } from '../../core/business-document/config-local';
import { numero } from '../../core/dinheiro';

/** Minutes of the shortest waiting time that the business announces; 0 when it announces none. */
export function previsaoMinima(config: ConfigLocal | undefined): number {
  const tempos = [
    config?.exibeTempoEntrega ? numero(config.minEntrega) : 0,
    config?.exibeTempoRetirar ? numero(config.minRetirar) : 0,
  ].filter(Boolean);
  return tempos.length ? Math.min(...tempos) : 0;
}
