import type { Pedido } from '../orders/record/pedido';
import { TipoLancamento, type Lancamento } from './lancamento';
import { partes } from '../orders/record/recebimentos';

/** A row of the register's list: an entry, or one payment of an order. */
export type MovimentacaoCaixa = Omit<Lancamento, 'id' | 'formaPagamento'> & { id?: string; formaPagamento: string };

const NAO_INFORMADO = 'Não informado';

type PedidoDoCaixa = Pick<
  Pedido,
  | 'numero'
  | 'cliente'
  | 'numero_mesa'
  | 'valor_total'
  | 'forma_pagamento'
  | 'formasPagamento'
  | 'recebidoNoCaixa'
  | 'data_insercao'
>;

/** Everything that came into a register and left it, the newest first. */
export function movimentacoes(lancamentos: Lancamento[], pedidos: PedidoDoCaixa[]): MovimentacaoCaixa[] {
  const linhas = [
    ...lancamentos.map((lancamento) => ({
      ...lancamento,
      formaPagamento: lancamento.formaPagamento || 'Dinheiro',
    })),
    ...pedidos.flatMap(recebidos),
  ];
  return linhas.sort((a, b) => segundos(b) - segundos(a));
}

function recebidos(pedido: PedidoDoCaixa): MovimentacaoCaixa[] {
  // A back end that doesn't keep what was booked leaves the payment as it stands now.
  return (pedido.recebidoNoCaixa ?? partes(pedido, pedido.valor_total)).map(({ fp, valor }) => ({
    tipo: TipoLancamento.pedido,
    observacao: rotuloDoPedido(pedido),
    valor,
    formaPagamento: fp || NAO_INFORMADO,
    dataHora: pedido.data_insercao,
  }));
}

/** "Pedido nº 15 - Maria", or "Pedido nº 16 - MESA 4" of somebody without a name. */
export function rotuloDoPedido({
  numero,
  cliente,
  numero_mesa: mesa,
}: Pick<Pedido, 'numero' | 'cliente' | 'numero_mesa'>): string {
  const [nome] = (cliente?.nome ?? '').trim().split(' ');
  const quem = nome || (mesa ? `MESA ${mesa}` : '');
  return `Pedido nº ${numero ?? ''}${quem && ` - ${quem}`}`;
}

function segundos({ dataHora }: MovimentacaoCaixa): number {
  return dataHora?.seconds ?? 0;
}
