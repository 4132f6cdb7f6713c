/*
 * Builds one order of four lines and seven units from the products stored under a business, and
 * returns it without storing it. Each product passes through the app's own functions for choices,
 * lines and totals, so the amounts follow the same rules as there. The business and all four
 * products have to be in the documents beforehand.
 */
import { novasEscolhas, opcoesEscolhidas, produtoEscolhido } from '../app/catalog/choices/escolhas';
import { alternarItem } from '../app/catalog/choices/escolher-item';
import { regraDosSabores } from '../app/catalog/preco-dos-sabores';
import type { Produto } from '../app/catalog/produto';
import { montarLinha } from '../app/checkout/montar-linha';
import { totalDoPedido } from '../app/checkout/total-do-pedido';
import type { Local } from '../app/core/business-document/local';
import { novoPedido, StatusPedido, TipoPedido, type Pedido } from '../app/orders/record/pedido';
import type { OpcaoPedido, ProdutoPedido } from '../app/orders/record/produto-pedido';
import type { Documents } from '../platform/business/frame/documents';

/** The pizza takes four stock items, and of everything else that is chosen here the menu asks or offers something. */
const DISHES: Record<string, number> = { 'pizza-grande': 1, 'x-salada': 2, 'batata-frita': 1, 'refrigerante-lata': 3 };

/** What a family orders at the counter of the demonstration's business, with a choice in every group. */
export function longOrder(documents: Documents, business: string): Pedido {
  const { config } = documents.get<Local>(business)!;
  const produtos = Object.entries(DISHES).map(([id, qnt]) => {
    const produto = documents.get<Produto>(`${business}/produtos/${id}`)!;
    return lineOf(produto as Produto, regraDosSabores(produto, config), qnt);
  });
  const pedido: Pedido = { ...novoPedido(), versao: 1, status: StatusPedido.novo, tipo: TipoPedido.levar, produtos };
  // The total is worked out from the finished lines, so it can only be added in a second copy.
  return { ...pedido, cliente_solicitou: false, valor_total: totalDoPedido(pedido, 0).valor_total };
}

function lineOf(produto: Produto, regra: Parameters<typeof novasEscolhas>[1], qnt: number): ProdutoPedido {
  const novas = novasEscolhas(produto, regra);
  const choose = (opcao: OpcaoPedido, i: number) => {
    const { itens } = novas.grupos.find(({ id }) => id === opcao.id)!;
    // The position of a group picks its item, which varies the choices: among 3 items, groups 0 to
    // 3 take items 0, 1, 2 and 0. A group without items has nothing to pick.
    return alternarItem(opcao, itens![i % itens!.length]!);
  };
  // Both lists count from 0, so the first group of each takes its first item.
  const escolhas = { ...novas, sabores: novas.sabores.map(choose), opcoes: novas.opcoes.map(choose) };
  const pronto = { produto: produtoEscolhido(produto, escolhas), opcoes: opcoesEscolhidas(escolhas), qnt };
  return montarLinha(pronto, { id: produto.id, ps: [], opcoes: [] });
}
