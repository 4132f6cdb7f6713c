/*
 * Adds up what the whole order consumes of each stock item, compares it with what is within reach,
 * and throws a Recusa for the first product that does not fit, naming the largest quantity that
 * would.
 */
import { numeroLegivel } from '../../app/core/numero-legivel';
import { Recusa } from '../../app/core/recusa';
import type { Pedido } from '../../app/orders/record/pedido';
import { limitaVendas, vinculosLimitados } from '../../app/stock/limites-de-estoque';
import type { Business } from '../business/business';
import { aoAlcance } from './ao-alcance';
import { lerConfiguracao } from './configuracao-guardada';
import { lerConsumo, somarConsumo } from './consumo';
import { emMilesimos } from './milesimos';

/** Refuses an order that takes more than is left. What it has taken already, it keeps. */
export function exigirEstoque(
  { memory, movimentos, vinculos }: Pick<Business, 'memory' | 'movimentos' | 'vinculos'>,
  local: string,
  { id, produtos }: Pick<Pedido, 'produtos'> & { id: string },
  antes?: Pedido,
): void {
  const configuracao = lerConfiguracao(memory, local);
  if (!limitaVendas(configuracao)) return;
  const limitados = vinculosLimitados(configuracao);
  const consumo = lerConsumo(vinculos, local, produtos);
  const total = somarConsumo(consumo);
  const disponivel = aoAlcance({ movimentos, vinculos }, local, id, antes);
  for (const { nome, porPeso, vinculo } of consumo) {
    const { insumoId, quantidade } = vinculo;
    // The total covers the whole order, so two products that share a stock item are counted
    // together.
    const falta = total.get(insumoId)! - disponivel(vinculo);
    if (falta <= 0 || !limitados[vinculo.vinculo]) continue;
    // As many as there can be beside the rest of the order.
    const pedidas = consumo
      .filter((outro) => outro.vinculo === vinculo)
      .reduce((soma, { unidades }) => soma + unidades, 0);
    // With 5 units of 0.2 each and 0.7 within reach, 300 thousandths are missing, which is 1.5
    // units, so 3.5 fit: 3 by the piece, 3.5 by weight. Rounding before the floor keeps a
    // 2.9999999 from becoming 2.
    const cabem = Math.max(emMilesimos(pedidas - falta / emMilesimos(quantidade)), 0) / 1000;
    const maximo = porPeso ? cabem : Math.floor(cabem);
    throw new Recusa(`A quantidade máxima disponível de ${nome} é ${numeroLegivel(maximo)}.`);
  }
}
