import { UnidadeMedida } from './insumo';

/**
 * What is asked when a product or option item becomes a stock item that is counted otherwise than it is sold. Undefined
 * where one is one.
 */
export function perguntaDoConsumo(
  oQue: 'produto' | 'item',
  vendidoEm: UnidadeMedida,
  unidade: UnidadeMedida | null,
): string | undefined {
  if (!unidade || unidade === vendidoEm) return undefined;
  if (vendidoEm === UnidadeMedida.KG) return 'Quantas unidade do insumo este produto consume';
  return `1 unidade do ${oQue} equivale a ${quantasMedidas(unidade)} do insumo`;
}

export function quantasMedidas(unidade: UnidadeMedida): string {
  return unidade === UnidadeMedida.KG ? 'quantas quilogramas' : 'quantos litros';
}
