import { centavos } from '../core/dinheiro';

/** What "Meu Negócio" shows of a period, in reais. The back end leaves out what there is nothing of. */
export interface DadosNegocio {
  saldo?: number;
  /** What was sold, and below what of it was paid. */
  faturamento?: { total?: number; faturamento?: ValorDoDia[] };
  recebimentos?: { recebimentos?: ValorDoDia[] };
  despesas?: {
    /** Paid in the period. */
    despesas?: ValorDoDia[];
    totalDespesas?: number;
    /** Due in the period, paid or not. */
    totalDespesasPrevista?: number;
    despesasCategorias?: Record<string, number>;
  };
  /** By the day on which the money arrives. */
  receita?: { total?: number; receita?: ValorDoDia[] };
  pedidos?: {
    pedidosAtendidos?: number;
    ticketMedio?: number;
    /** In a day. */
    mediaPedidos?: number;
    totalEntrega?: number;
    totalRetirar?: number;
    totalRetirarSemCadastro?: number;
    totalConsumo?: number;
    formasPagamento?: Record<string, number>;
    bandeiraCartao?: Record<string, number>;
    totalDescontoFidelidade?: number;
    totalDescontoCupom?: number;
    totalDescontoPromocao?: number;
  };
}

/** What is due in the period and not paid. Bills of other months may have been paid, too. */
export function despesaAPagar({ despesas }: Pick<DadosNegocio, 'despesas'>): number {
  return Math.max(0, centavos(despesas?.totalDespesasPrevista) - centavos(despesas?.totalDespesas)) / 100;
}

export interface ValorDoDia {
  /** "2024-03-10" */
  data: string;
  valor: number;
}
