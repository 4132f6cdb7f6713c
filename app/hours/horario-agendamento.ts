import { Timestamp } from 'firebase/firestore';
import { horaDaData } from './hora';

/** A time for which orders can be scheduled during the current shift (`horarios_caixa/{id}/horarios`). */
export class HorarioAgendamento {
  readonly id?: string;
  inicio: Timestamp;
  termino: Timestamp;
  /** Customers can choose it. */
  agendamento: boolean;
  /** How many orders it still takes. */
  maximo: { entregas: number; retiradas: number };

  constructor({ id, inicio, termino, agendamento, maximo }: Partial<HorarioAgendamento> = {}) {
    if (id) this.id = id;
    this.inicio = inicio ?? Timestamp.now();
    this.termino = termino ?? Timestamp.now();
    this.agendamento = agendamento ?? false;
    this.maximo = maximo ?? { entregas: 0, retiradas: 0 };
  }

  formatHorario(data: Date): string {
    return horaDaData(data);
  }

  formatHorarioInicio(): string {
    return this.formatHorario(this.inicio.toDate());
  }

  formatHorarioTermino(): string {
    return this.formatHorario(this.termino.toDate());
  }
}
