import { AcaoSenhaAdm } from '../../core/business-document/local';
import { dinheiro } from '../../core/dinheiro';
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

/** Guests may have paid for what was taken off their bill, and all that tells of it goes with the order. */
export function avisoAoExcluir({ retiradas }: Pick<Pedido, 'retiradas'>): string | undefined {
  const tiradas = (retiradas ?? []).filter(({ de, para }) => para < de);
  const valor = tiradas.reduce((soma, { de, para }) => soma + de - para, 0);
  const nomes = new Set(tiradas.map(({ nome }) => nome));
  return valor ? `Já foram tirados ${dinheiro(valor)} deste pedido (${[...nomes].join(', ')}).` : undefined;
}
