import { quantasMedidas } from '../pergunta-do-consumo';
import { TipoVinculo, UnidadeMedida } from '../insumo';

/** What the quantity of a link means, by the units in which the stock item is counted and the other one is sold. */
export function rotuloDaQuantidade(
  tipo: 'produto' | 'item',
  vendidoEm: UnidadeMedida,
  unidade: UnidadeMedida,
  vinculo: TipoVinculo,
): string {
  if (vendidoEm === UnidadeMedida.UN && unidade !== UnidadeMedida.UN) {
    const faz = vinculo === TipoVinculo.USA ? 'consume' : 'equivale a';
    return `1 unidade do ${tipo} ${faz} ${quantasMedidas(unidade)} do insumo:`;
  }
  if (vendidoEm === UnidadeMedida.KG && unidade === UnidadeMedida.UN) {
    return 'A venda em quilos deste produto consume quantas unidade do insumo:';
  }
  return `Quantidade em ${unidade}:`;
}
