import type { ProdutoPedido } from '../../../app/orders/record/produto-pedido';
import type { Impressora } from '../../../app/printing/impressao';

interface Impressoras {
  /** Those that the order was sent to. */
  destinos: string[];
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
  { destinos, porCategoria }: Impressoras,
): L[] {
  const impressorasDe = ({ produto }: L): string[] => {
    const ativadas = porCategoria.get(produto.categoria?.id ?? '');
    if (ativadas === undefined) return destinos;
    const alcancadas = (ativadas ?? []).filter((ativada) => destinos.includes(ativada));
    // The printers of this category were removed, or the device does not print on them: better elsewhere than nowhere.
    return ativadas?.length && !alcancadas.length ? destinos : alcancadas;
  };
  if (linhas.every((linha) => !impressorasDe(linha).length)) return linhas;
  return linhas.filter((linha) => impressorasDe(linha).includes(id));
}
