/** Planned, and what has really come or gone. All amounts are in reais. */
export interface ValorFluxo {
  previsto?: number;
  realizado?: number;
}

/** A year of the cash flow. Each line has its twelve months, and then their total. */
export interface FluxoMensal {
  pedidos: ValorFluxo[];
  receitas: ValorFluxo[];
  /** Both together. */
  faturamento: ValorFluxo[];
  despesas: ValorFluxo[];
  resultado: ValorFluxo[];
}

export interface SomaFluxoDiario {
  recebimentos?: number;
  pagar?: number;
  pagos?: number;
  /** What is left of the planned amounts, and of the real ones. */
  previsto?: number;
  realizado?: number;
}

export interface LinhaFluxoDiario extends SomaFluxoDiario {
  /** The first moment of the day, as a text. */
  dia: string;
}

/** A month of the cash flow: the days on which something was planned or has moved, and their totals. */
export interface FluxoDiario {
  todos: LinhaFluxoDiario[];
  soma: SomaFluxoDiario;
}
