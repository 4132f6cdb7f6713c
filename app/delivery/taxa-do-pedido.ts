import type { Local } from '../core/business-document/local';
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
  const { cobrarAcimaDe, distanciaMax } = precos.taxaPorKm;
  if (km <= (cobrarAcimaDe ?? 0)) return trocarTaxa(pedido, 0, StatusEntrega.gratis);
  const valor = gratisPeloTotal(pedido, precos) ? 0 : taxaDaDistancia(km, precos.taxaPorKm);
  if (!valor) return trocarTaxa(pedido, 0, StatusEntrega.gratis);
  const longe = km > (distanciaMax ?? Infinity);
  return trocarTaxa(pedido, valor, longe ? StatusEntrega.distanciaMaior : null);
}

/** Whether the order's total without delivery reaches the amount from which the business delivers free. */
function gratisPeloTotal(pedido: TaxaDoPedido, { taxaGratisPorValor }: Precos): boolean {
  const limite = numero(taxaGratisPorValor);
  return limite !== 0 && totalSemTaxa(pedido) >= limite;
}
