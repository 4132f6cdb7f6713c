import type { Endereco } from '../../../core/business-document/endereco';
import { enderecoEmLinhas } from '../../../core/business-document/endereco-em-linhas';

/** "Rua das Flores, 45 - Centro, Curitiba/PR", without the parts that are missing. */
export function rotuloDoEndereco(endereco: Endereco): string {
  return enderecoEmLinhas({ ...endereco, referencia: null }).join(', ');
}

/** An address as it stands on a bill: without its place on the map, and without what only a deliverer needs. */
export function paraCobranca(endereco: Endereco): Partial<Endereco> {
  const { distancia, latitude, longitude, padrao, referencia, ...resto } = endereco;
  const { ibge, sb, ...cobranca } = resto as typeof resto & { ibge?: unknown; sb?: unknown };
  return cobranca;
}
