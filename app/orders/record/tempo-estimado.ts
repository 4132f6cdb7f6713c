import type { ConfigLocal } from '../../core/business-document/config-local';
import { numero } from '../../core/dinheiro';
import { TipoPedido, type Pedido } from './pedido';

/** Minutes that an order of this type takes, when the business tells them. */
export function tempoEstimado(tipo: Pedido['tipo'], config: ConfigLocal | null | undefined) {
  const { exibeTempoEntrega, minEntrega, maxEntrega, exibeTempoRetirar, minRetirar, maxRetirar } = config ?? {};
  if (exibeTempoEntrega && tipo === TipoPedido.entregar) return minutos(minEntrega, maxEntrega);
  return exibeTempoRetirar && tipo === TipoPedido.levar ? minutos(minRetirar, maxRetirar) : undefined;
}

/** "Tempo estimado para entrega: 40-60 min"; nothing for an order that was booked for its own time. */
export function textoDoTempo({ tipo, agendado }: Pick<Pedido, 'tipo' | 'agendado'>, config?: ConfigLocal | null) {
  const tempo = agendado ? undefined : tempoEstimado(tipo, config);
  const paraQue = tipo === TipoPedido.entregar ? 'entrega' : 'retirar';
  return tempo && `Tempo estimado para ${paraQue}: ${tempo.minimo}-${tempo.maximo} min`;
}

function minutos(minimo: string | number | null | undefined, maximo: string | number | null | undefined) {
  return { minimo: numero(minimo), maximo: numero(maximo) };
}
