import type { ItemEscolhido, OpcaoPedido } from '../../orders/record/produto-pedido';
import type { ItemOpcao } from '../produto';

/**
 * Ticks an item, or takes the tick away. In a group of one the new item takes the place of the old; a group that is
 * full stays as it is.
 */
export function alternarItem(opcao: OpcaoPedido, item: ItemOpcao): OpcaoPedido {
  const { item: atual, itens, ...resto } = opcao;
  if (!itens) return atual?.id === item.id ? resto : { ...resto, item: copiarItem(item) };
  if (itemEscolhido(opcao, item.id)) return { ...resto, itens: itens.filter(({ id }) => id !== item.id) };
  return estaCheia(opcao) ? opcao : { ...resto, itens: [...itens, copiarItem(item)] };
}

/** One more or one less of an item, where the same one may be chosen several times. */
export function mudarQntDoItem(opcao: OpcaoPedido, item: ItemOpcao, diferenca: 1 | -1): OpcaoPedido {
  const itens = opcao.itens ?? [];
  if (diferenca === 1 && estaCheia(opcao)) return opcao;
  if (!itemEscolhido(opcao, item.id)) {
    return diferenca === 1 ? { ...opcao, itens: [...itens, { ...copiarItem(item), qnt: 1 }] } : opcao;
  }
  const mudados = itens.map((outro) =>
    outro.id === item.id ? { ...outro, qnt: (outro.qnt ?? 1) + diferenca } : outro,
  );
  return { ...opcao, itens: mudados.filter(({ qnt }) => qnt !== 0) };
}

/** The choice is made by counting, not by ticking. */
export function contaItens({ permiteRepetirItem, itens }: OpcaoPedido): boolean {
  return Boolean(permiteRepetirItem && itens);
}

export function itensEscolhidos({ item, itens }: Pick<OpcaoPedido, 'item' | 'itens'>): ItemEscolhido[] {
  return item?.id ? [item] : (itens ?? []);
}

export function itemEscolhido(opcao: OpcaoPedido, id: string): ItemEscolhido | undefined {
  return itensEscolhidos(opcao).find((escolhido) => escolhido.id === id);
}

/** Units chosen in the group. */
export function qntEscolhida(opcao: OpcaoPedido): number {
  return itensEscolhidos(opcao).reduce((soma, { qnt }) => soma + (qnt ?? 1), 0);
}

/** Nothing can be added. A group of one is never full: a new choice replaces the old. */
export function estaCheia(opcao: OpcaoPedido): boolean {
  return Boolean(opcao.itens) && qntEscolhida(opcao) >= opcao.qnt;
}

/** The line remembers what was chosen, not the item's picture or promotion. */
export function copiarItem({ id, nome, preco, detalhes }: ItemOpcao): ItemEscolhido {
  return { id, nome, preco, detalhes: detalhes ?? null };
}
