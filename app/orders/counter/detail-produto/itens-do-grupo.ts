import { precoDoItem } from '../../../catalog/choices/preco-das-escolhas';
import { dinheiro, numero } from '../../../core/dinheiro';
import type { OpcaoPedido } from '../../record/produto-pedido';

/** What was chosen in a group for one unit, and what it costs there; empty when nothing was chosen. */
export function itensDoGrupo({ qnt, sabor, item, itens }: OpcaoPedido): { texto: string; valor: string }[] {
  if (qnt > 1) {
    return (itens ?? []).map((escolhido) => {
      const { nome, qnt: vezes } = escolhido;
      const valor = precoDoItem(escolhido);
      return { texto: vezes ? `(${vezes}) ${nome}` : nome, valor: valor > 0 ? `+ ${dinheiro(valor)}` : 'grátis' };
    });
  }
  if (!item?.id) return [];
  if (sabor) return [{ texto: item.nome, valor: '' }];
  return [{ texto: item.nome, valor: numero(item.preco) > 0 ? `+ ${dinheiro(item.preco)}` : 'grátis' }];
}
