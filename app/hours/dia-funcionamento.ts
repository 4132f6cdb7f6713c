/** A weekday of the schedule (`dias_funcionamento`). */
export interface DiaFuncionamento {
  id: string;
  /** Sunday is 1. */
  numeroDaSemana: number;
  /** "Segunda-feira". */
  diaDaSemana: string;
  aberto: boolean;
  horariosDia: HorarioDia[];
}

/** An opening period. Times are texts such as "18:30"; an end before the start lies on the next day. */
export interface HorarioDia {
  /** Given when the day is saved. Shifts and the sale hours of products refer to it, so it never changes. */
  id?: string;
  aberto: boolean;
  inicio: string;
  termino: string;
  /** Orders can be scheduled for its slots on the day itself. */
  agendamento: boolean;
  /** Also on earlier days, at most so many before. */
  agendaOutroCaixa: boolean;
  qtDiasAgendarPedido: number | null;
  /** Its slots, and what the next ones are made from: their length in minutes and the orders that each takes. */
  vendas: HorarioVenda[];
  intervalo?: number;
  maximoVendaEntrega?: number;
  maximoVendaRetirar?: number;
  /** The staff has put off today's end. The schedule's own end is kept aside and comes back after the shift. */
  adiou?: boolean;
  terminoBkp?: string | null;
}

/** A slot of a period, from which the slot of a certain day is made. */
export interface HorarioVenda {
  id?: string;
  inicio: string;
  termino: string;
  agendamento: boolean;
  /** The orders it takes. */
  maximo: { entregar: number; retirar: number };
}

/** A stored day. Older apps store null where there are no periods, or no slots in one. */
export function lerDia(dia: DiaFuncionamento): DiaFuncionamento {
  const horariosDia = (dia.horariosDia ?? []).map((periodo) => ({ ...periodo, vendas: periodo.vendas ?? [] }));
  return { ...dia, horariosDia };
}

/** Put off once more, a period still goes back to the end that the schedule had. */
export function adiar(periodo: HorarioDia, termino: string): HorarioDia {
  const terminoBkp = periodo.adiou ? periodo.terminoBkp : periodo.termino;
  return { ...periodo, termino, terminoBkp, adiou: true };
}

export function novoHorarioDia(): HorarioDia {
  return {
    aberto: true,
    inicio: '',
    termino: '',
    agendamento: false,
    agendaOutroCaixa: false,
    qtDiasAgendarPedido: 1,
    vendas: [],
  };
}

/** The schedule of a business that has none yet: every day open, without periods. */
export function novaSemana(): Omit<DiaFuncionamento, 'id'>[] {
  const nomes = ['Domingo', 'Segunda-feira', 'Terça-feira', 'Quarta-feira', 'Quinta-feira', 'Sexta-feira', 'Sábado'];
  return nomes.map((diaDaSemana, i) => ({ numeroDaSemana: i + 1, diaDaSemana, aberto: true, horariosDia: [] }));
}
