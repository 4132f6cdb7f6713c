import { Timestamp } from 'firebase/firestore';
import { horaEm } from '../core/time/fuso';

type DadosDoHorario = Pick<HorarioAgendamento, 'id' | 'inicio' | 'termino' | 'agendamento' | 'maximo'>;

/** A time for which orders can be scheduled during the current shift (`horarios_caixa/{id}/horarios`). */
export class HorarioAgendamento {
  readonly id?: string;
  inicio: Timestamp;
  termino: Timestamp;
  /** Customers can choose it. */
  agendamento: boolean;
  /** How many orders it still takes. */
  maximo: { entregas: number; retiradas: number };

  constructor({ id, inicio, termino, agendamento, maximo }: Partial<DadosDoHorario> = {}) {
    if (id) this.id = id;
    this.inicio = inicio ?? Timestamp.now();
    this.termino = termino ?? Timestamp.now();
    this.agendamento = agendamento ?? false;
    this.maximo = maximo ?? { entregas: 0, retiradas: 0 };
  }

  /** The plain data, as an order keeps them. */
  copiar(): DadosDoHorario {
    const { id, inicio, termino, agendamento, maximo } = this;
    return { ...(id && { id }), inicio, termino, agendamento, maximo: { ...maximo } };
  }

  formatHorario(data: Date): string {
    return horaEm(data);
  }

  formatHorarioInicio(): string {
    return this.formatHorario(this.inicio.toDate());
  }

  formatHorarioTermino(): string {
    return this.formatHorario(this.termino.toDate());
  }
}

/** The fields in which a slot was edited, by their paths. */
export function alteracoesDoHorario(antes: HorarioAgendamento, depois: HorarioAgendamento): Record<string, unknown> {
  const alterados: [string, unknown, boolean][] = [
    ['inicio', depois.inicio, !depois.inicio.isEqual(antes.inicio)],
    ['termino', depois.termino, !depois.termino.isEqual(antes.termino)],
    ['agendamento', depois.agendamento, depois.agendamento !== antes.agendamento],
    ['maximo.entregas', depois.maximo.entregas, depois.maximo.entregas !== antes.maximo.entregas],
    ['maximo.retiradas', depois.maximo.retiradas, depois.maximo.retiradas !== antes.maximo.retiradas],
  ];
  return Object.fromEntries(alterados.filter(([, , mudou]) => mudou).map(([campo, valor]) => [campo, valor]));
}
