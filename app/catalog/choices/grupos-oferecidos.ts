import { ordenar, ordenarItens } from '../ordenar';
import { gruposDe, type OpcaoProduto, type Produto } from '../produto';

/** The option groups that can be answered now, in order, each with the items on sale. */
export function gruposOferecidos(produto: Pick<Produto, 'opcoes'>): OpcaoProduto[] {
  const opcoes = gruposDe(produto);
  return ordenar(opcoes, ({ nome }) => nome)
    .filter(ligado)
    .map((grupo) => ({ ...grupo, itens: ordenarItens((grupo.itens ?? []).filter(ligado)) }))
    .filter(podeSerRespondido);
}

function podeSerRespondido({ itens, permiteRepetirItem, qntMin }: OpcaoProduto): boolean {
  const quantos = itens?.length ?? 0;
  return quantos > 0 && (Boolean(permiteRepetirItem) || (qntMin ?? 0) <= quantos);
}

/** Without a switch, a group or item is on. */
export function ligado({ on }: { on?: boolean | null }): boolean {
  return on !== false;
}
