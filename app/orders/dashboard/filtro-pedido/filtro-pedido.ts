import { StatusPedido } from '../../pedido';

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

/** The whole days from one date field ("2024-03-10") to another, in the time of the device. */
export function diasDoFiltro(inicial: string, final: string): Pick<FiltroPedido, 'dataInicial' | 'dataFinal'> {
  return { dataInicial: noDia(inicial, 0, 0, 0, 0), dataFinal: noDia(final, 23, 59, 59, 999) };
}

function noDia(texto: string, ...hora: [number, number, number, number]): Date {
  const [ano, mes, dia] = texto.split('-').map(Number) as [number, number, number];
  return new Date(ano, mes - 1, dia, ...hora);
}
