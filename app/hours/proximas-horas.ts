import { diaEm, momentoDe, naHora } from '../core/time/fuso';
import type { HorarioDia } from './dia-funcionamento';

/** The next dates at which the clock shows these hours. What has begun already is meant for tomorrow. */
export function proximasHoras({ inicio, termino }: Pick<HorarioDia, 'inicio' | 'termino'>, agora: Date) {
  const minuto = new Date(new Date(agora).setSeconds(0, 0));
  const comeco = naHora(inicio, minuto);
  const dia = momentoDe(diaEm(comeco));
  return { inicio: comeco, termino: naHora(termino, dia > minuto ? dia : minuto) };
}
