import type { ProdutoPedido } from '../../../app/orders/produto-pedido';
import type { Impressora } from '../../../app/printing/impressao';

interface Impressoras {
  existentes: string[];
  /** By category, as the staff has chosen; a category that is missing here prints everywhere. */
  porCategoria: Map<string, string[] | null | undefined>;
}

type Linha = Pick<ProdutoPedido, 'produto'>;

/**
 * The dishes that a printer prints. Somewhere each order has to come out: one whose dishes have no printer at all is
 * printed by all of them.
 */
export function produtosDaImpressora<L extends Linha>(
  linhas: L[],
  { id }: Pick<Impressora, 'id'>,
  { existentes, porCategoria }: Impressoras,
): L[] {
  const impressorasDe = ({ produto }: L): string[] => {
    const ativadas = porCategoria.get(produto.categoria?.id ?? '');
    if (ativadas === undefined) return existentes;
    const restantes = (ativadas ?? []).filter((ativada) => existentes.includes(ativada));
    // The printers of this category were all removed, and nobody has thought of its dishes.
    return ativadas?.length && !restantes.length ? existentes : restantes;
  };
  if (linhas.every((linha) => !impressorasDe(linha).length)) return linhas;
  return linhas.filter((linha) => impressorasDe(linha).includes(id));
}
