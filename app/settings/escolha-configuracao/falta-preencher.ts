import type { ConfigLocal } from '../../core/business-document/config-local';
import type { SecaoConfiguracao } from '../configuracoes/secoes';

/** Whether a section still lacks something that it asks for. Nobody is bothered before the first settings are stored. */
export function faltaPreencher(secao: SecaoConfiguracao | undefined, config: ConfigLocal | undefined): boolean {
  if (!config) return false;
  if (secao === 'pedidos') return config.exibeTempoEntrega && !(config.minEntrega && config.maxEntrega);
  if (secao === 'cadastros') return !config.login;
  return secao === 'outros' && !(config.segmento && config.layoutInicial);
}
