import { TipoVinculo } from '../../app/stock/insumo';
import type { QuantidadeDisponivel } from '../../app/stock/limites-de-estoque';
import { emMaos } from './ao-alcance';
import { emMilesimos } from './milesimos';
import type { VinculoEmEstoque } from './vinculos-guardados';

/**
 * What is a stock item itself lasts as long as that one, everything else as long as the scarcest that it takes. A unit
 * has that many `partes` in which it can be sold.
 */
export function quantoRestar(
  vinculos: VinculoEmEstoque[],
  partes: number,
  disponivel: (vinculo: VinculoEmEstoque) => number = emMaos,
): Pick<QuantidadeDisponivel, 'quantidade' | 'vinculo'> {
  const proprios = vinculos.filter(({ vinculo }) => vinculo === TipoVinculo.PROPRIO);
  const contados = proprios.length ? proprios : vinculos;
  const doInsumo = [...Map.groupBy(contados, ({ insumoId }) => insumoId)].map(([, iguais]) => {
    // An item may take less in one product than in another. It is there as long as one of them can be made.
    const porUnidade = Math.min(...iguais.map(({ quantidade }) => emMilesimos(quantidade)));
    return Math.floor((disponivel(iguais[0]!) * partes) / porUnidade) / partes;
  });
  return { quantidade: Math.min(...doInsumo), vinculo: contados[0]!.vinculo };
}
