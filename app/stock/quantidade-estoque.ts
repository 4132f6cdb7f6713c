import { decimal } from '../core/dinheiro';
import type { Tipo } from '../core/export/tabela';
import { escreverNumero } from '../core/forms/numero-digitado';
import { UnidadeMedida } from './insumo';

type Unidade = UnidadeMedida | null | undefined;

/** A quantity as people read it, in the unit in which it is stored: 12, or 2,500. Of a unit a pizza may have taken half: 2,5. */
export function textoQuantidade(quantidade: number | null | undefined, unidade: Unidade): string {
  // Nothing is left of the minus when what stands behind it is rounded away.
  const exata = decimal(quantidade, 3) || 0;
  return casasDe(unidade) ? escreverNumero(exata, 3) : String(exata).replace('.', ',');
}

/** The same in a table or a file. */
export function tipoDaQuantidade({ unidadeMedida }: { unidadeMedida: Unidade }): Tipo {
  return casasDe(unidadeMedida) ? 'quantidade' : 'numero';
}

/** What can be counted in that unit. */
export function lerQuantidade(quantidade: number | null | undefined, unidade: Unidade): number {
  return decimal(quantidade, casasDe(unidade));
}

/** The least that can be counted. */
export function quantidadeMinimaDe(unidade: Unidade): number {
  return casasDe(unidade) ? 0.001 : 1;
}

function casasDe(unidade: Unidade): 0 | 3 {
  return unidade === UnidadeMedida.KG || unidade === UnidadeMedida.L ? 3 : 0;
}
