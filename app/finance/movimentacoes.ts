import { centavos, dinheiro } from '../core/dinheiro';
import { nomesDosAtendentes, type Pedido } from '../orders/record/pedido';
import { partes } from '../orders/record/recebimentos';
import { TipoLancamento, type Lancamento } from './lancamento';

/** A row of the register's list: an entry, or one payment of an order. */
export type MovimentacaoCaixa = Omit<Lancamento, 'id' | 'formaPagamento'> & { id?: string; formaPagamento: string };

const NAO_INFORMADO = 'Não informado';

type Rotulado = Pick<Pedido, 'numero' | 'cliente' | 'numero_mesa'>;
type Recebido = Rotulado &
  Pick<
    Pedido,
    | 'aReceber'
    | 'valor_total'
    | 'quemFinalizou'
    | 'quemRecebeu'
    | 'atendente'
    | 'atendentes'
    | 'entregador'
    | 'impressoes'
  >;

type PedidoDoCaixa = Recebido &
  Pick<Pedido, 'forma_pagamento' | 'formasPagamento' | 'recebidoNoCaixa' | 'data_insercao'>;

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
  const observacao = pedido.aReceber ? rotuloComNomes(pedido) : rotuloDoPedido(pedido);
  // A back end that doesn't keep what was booked leaves the payment as it stands now.
  return (pedido.recebidoNoCaixa ?? partes(pedido, pedido.valor_total)).map(({ fp, valor }) => ({
    tipo: TipoLancamento.pedido,
    observacao,
    valor,
    formaPagamento: fp || NAO_INFORMADO,
    dataHora: pedido.data_insercao,
  }));
}

/** "Pedido nº 15 - Maria", or "Pedido nº 16 - MESA 4" of somebody without a name. */
export function rotuloDoPedido({ numero, cliente, numero_mesa: mesa }: Rotulado): string {
  const [nome] = (cliente?.nome ?? '').trim().split(' ');
  const quem = nome || (mesa ? `MESA ${mesa}` : '');
  return `Pedido nº ${numero ?? ''}${quem && ` - ${quem}`}`;
}

/**
 * With those who can tell where the money is: "Pedido nº 15 - Maria, recebido por Ana". Of what only the end of a shift has closed
 * nobody has said that it was paid, nor how: "Pedido nº 16 - MESA 4, recebimento não confirmado (atendido por Ana, Caio; finalizado
 * por Bia)".
 */
export function rotuloComNomes(pedido: Recebido): string {
  const { aReceber, entregador, impressoes = [], quemFinalizou, quemRecebeu = [], valor_total: total } = pedido;
  const rotulo = rotuloDoPedido(pedido);
  if (!aReceber) return quemRecebeu.length ? `${rotulo}, recebido por ${quemRecebeu.join(', ')}` : rotulo;
  const atenderam = [...quemRecebeu, ...nomesDosAtendentes(pedido), entregador?.nome].filter(Boolean);
  // Nobody has taken it on, and still the kitchen may have made it.
  const nomes = new Set(atenderam.length ? atenderam : impressoes.map(({ nome }) => nome).filter(Boolean));
  // Of what was paid before, somebody has said so.
  const parte = centavos(aReceber) < centavos(total) ? `de ${dinheiro(aReceber)} ` : '';
  const atendido = nomes.size && `atendido por ${[...nomes].join(', ')}`;
  const quem = [atendido, quemFinalizou && `finalizado por ${quemFinalizou}`].filter(Boolean).join('; ');
  return `${rotulo}, recebimento ${parte}não confirmado${quem && ` (${quem})`}`;
}

function segundos({ dataHora }: MovimentacaoCaixa): number {
  return dataHora?.seconds ?? 0;
}
