import type { ConfigLocal } from '../../core/business-document/config-local';
import { numero } from '../../core/dinheiro';

type Ajustes = Pick<ConfigLocal, 'permiteAcrescimoJuros' | 'usarTaxaConsumo' | 'taxaConsumo'>;

/** The percentage that orders eaten here pay for service; 0 when there is none. It is a surcharge like any other. */
export function taxaDeConsumo(config: Ajustes | undefined): number {
  return config?.permiteAcrescimoJuros && config.usarTaxaConsumo ? numero(config.taxaConsumo) : 0;
}
