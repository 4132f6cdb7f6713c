import { AcaoSenhaAdm } from '../../core/business-document/local';
import { TipoPedido, type Pedido } from './pedido';

/** What guards an order from being deleted. One that was moved to a table, or away from it, keeps the guard that it had. */
export function acoesAoExcluir({ tipo, mudouDeMesa }: Pick<Pedido, 'tipo' | 'mudouDeMesa'>): AcaoSenhaAdm[] {
  const { excluirPedido, excluirPedidoConsumo } = AcaoSenhaAdm;
  if (mudouDeMesa) return [excluirPedido, excluirPedidoConsumo];
  return [tipo === TipoPedido.consumir ? excluirPedidoConsumo : excluirPedido];
}

/**
 * What guards an order from being called off. At a table nobody sees it any more, as if it had been deleted. Whoever moves it
 * away first has its cash all the same.
 */
export function acoesAoCancelar(pedido: Parameters<typeof acoesAoExcluir>[0]): AcaoSenhaAdm[] {
  return pedido.tipo === TipoPedido.consumir || pedido.mudouDeMesa ? acoesAoExcluir(pedido) : [];
}
