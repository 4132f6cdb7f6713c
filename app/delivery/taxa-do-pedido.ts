import type { Local } from '../core/business-document/local';
import type { TaxaPorKm } from '../core/business-document/taxa-por-km';
import { numero } from '../core/dinheiro';
import { StatusEntrega } from '../orders/record/pedido';
import { taxaDaDistancia } from './taxa-da-distancia';
import type { TaxaEntrega } from './taxa-entrega';
import { totalSemTaxa, trocarTaxa, type TaxaDoPedido } from './trocar-taxa';

type Precos = Pick<Local, 'taxaPorKm' | 'taxaGratisPorValor'>;

/** The order with the fee of its neighbourhood; one without a row in the table waits for the business to set a fee. */
export function taxaPeloBairro(pedido: TaxaDoPedido, taxa: TaxaEntrega | undefined, precos: Precos): TaxaDoPedido {
  if (!taxa) return trocarTaxa(pedido, 0, StatusEntrega.novoBairro);
  const valor = gratisPeloTotal(pedido, precos) ? 0 : numero(taxa.valor);
  return trocarTaxa(pedido, valor, valor ? null : StatusEntrega.gratis);
}

/** The order with the fee of its route. Beyond the largest distance it keeps its fee, for the business to confirm. */
export function taxaPelaDistancia(pedido: TaxaDoPedido, km: number, precos: Precos): TaxaDoPedido {
  if (km <= (precos.taxaPorKm.cobrarAcimaDe ?? 0)) return trocarTaxa(pedido, 0, StatusEntrega.gratis);
  const valor = gratisPeloTotal(pedido, precos) ? 0 : taxaDaDistancia(km, precos.taxaPorKm);
  if (!valor) return trocarTaxa(pedido, 0, StatusEntrega.gratis);
  return trocarTaxa(pedido, valor, longeDemais(km, precos.taxaPorKm) ? StatusEntrega.distanciaMaior : null);
}

/** Whether the business goes there only if it takes every address, also where the delivery would be free. */
export function longeDemais(km: number | null | undefined, { distanciaMax }: TaxaPorKm): boolean {
  return numero(km) > (distanciaMax ?? Infinity);
}

/** Whether the order's total without delivery reaches the amount from which the business delivers free. */
export function gratisPeloTotal(
  pedido: TaxaDoPedido,
  { taxaGratisPorValor }: Pick<Precos, 'taxaGratisPorValor'>,
): boolean {
  const limite = numero(taxaGratisPorValor);
  return limite !== 0 && totalSemTaxa(pedido) >= limite;
}
