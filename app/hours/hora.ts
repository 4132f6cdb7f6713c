import { horaEm } from '../core/time/fuso';

/** Times of day such as "18:30", as the weekly schedule keeps them. */

const MINUTOS_DO_DIA = 24 * 60;

/** Minutes since midnight; 0 for a text that is no time. */
export function minutosDe(hora: string): number {
  const [horas, minutos, ...resto] = hora.split(':').map(Number);
  return minutos === undefined || resto.length ? 0 : horas! * 60 + minutos;
}

/** The time that a clock shows so many minutes after midnight, also past the next one. */
export function horaDe(minutos: number): string {
  const noDia = minutos % MINUTOS_DO_DIA;
  return [Math.floor(noDia / 60), noDia % 60].map((parte) => String(parte).padStart(2, '0')).join(':');
}

/** Minutes from one time of day to the next moment at which the clock shows the other. */
export function duracao(inicio: string, termino: string): number {
  const minutos = minutosDe(termino) - minutosDe(inicio);
  return minutos < 0 ? minutos + MINUTOS_DO_DIA : minutos;
}

export function minutosEm(momento: Date, fuso?: string | null): number {
  return minutosDe(horaEm(momento, fuso));
}
