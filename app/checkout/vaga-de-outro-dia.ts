import { Timestamp } from 'firebase/firestore';
import { momentoDe, naHora } from '../core/time/fuso';
import type { HorarioVenda } from '../hours/dia-funcionamento';
import { HorarioAgendamento } from '../hours/horario-agendamento';

/** The slot of that day, "2030-03-01", at the hours that the weekly schedule gives it. It may run past midnight. */
export function vagaDoDia(
  dia: string,
  { inicio, termino }: Pick<HorarioVenda, 'inicio' | 'termino'>,
): HorarioAgendamento {
  const comeco = momentoDe(dia, inicio);
  const fim = naHora(termino, new Date(comeco.getTime() + 1));
  return new HorarioAgendamento({ inicio: Timestamp.fromDate(comeco), termino: Timestamp.fromDate(fim) });
}
