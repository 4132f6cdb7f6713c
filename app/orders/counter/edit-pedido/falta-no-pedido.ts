import { numeroLegivel } from '../../../core/numero-legivel';
import { demandaDoItem, itensDasLinhas, type LimitesDeEstoque } from '../../../stock/limites-de-estoque';
import type { ProdutoPedido } from '../../record/produto-pedido';

/** The first product and the first option item of which the order takes more than there is, told to the staff. */
export function faltaNoPedido(linhas: ProdutoPedido[], { produtos, itens }: LimitesDeEstoque): string[] {
  const linha = linhas.find(({ produto, qnt, peso }) => Math.max(qnt ?? 0, peso ?? 0) > limite(produtos, produto.id));
  const item = itensDasLinhas(linhas).find(({ id }) => demandaDoItem(linhas, id) > limite(itens, id));
  return [
    ...(linha ? [aviso(linha.produto.nome, limite(produtos, linha.produto.id))] : []),
    ...(item ? [aviso(item.nome, limite(itens, item.id))] : []),
  ];
}

function limite(limites: ReadonlyMap<string, number>, id: string): number {
  return limites.get(id) ?? Infinity;
}

function aviso(nome: string, disponivel: number): string {
  return `${nome} tem apenas ${numeroLegivel(disponivel)} disponível para venda.`;
}
