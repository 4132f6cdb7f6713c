import { StatusPedido } from '../../record/pedido';

const { todos, novo, confirmado, andamento, entregando, prontoRetirar, cancelado, finalizado } = StatusPedido;

/** What can be filtered by. The other statuses show only among all. */
export const STATUS_DO_FILTRO = [
  todos,
  novo,
  confirmado,
  andamento,
  entregando,
  prontoRetirar,
  cancelado,
  finalizado,
] as const;

export const SITUACOES = ['Todas', 'Não pago', 'Pago'] as const;

/** Which orders to list instead of those of the shift. */
export interface FiltroPedido {
  status: StatusPedido;
  situacao: (typeof SITUACOES)[number];
  /** From the first moment of a day to the last of another. */
  dataInicial: Date;
  dataFinal: Date;
}

/** The payment that the filter asks for; null takes paid and unpaid orders. */
export function pagoDoFiltro({ situacao }: FiltroPedido): boolean | null {
  return situacao === 'Todas' ? null : situacao === 'Pago';
}
