import type { HorarioDia } from './dia-funcionamento';
import { minutosDe } from './hora';

/** The next dates at which the clock shows these hours. What has begun already is meant for tomorrow. */
export function proximasHoras({ inicio, termino }: Pick<HorarioDia, 'inicio' | 'termino'>, agora: Date) {
  const minuto = new Date(agora).setSeconds(0, 0);
  const hoje = (hora: string) => new Date(minuto).setHours(0, minutosDe(hora));
  const dias = hoje(inicio) < minuto ? 1 : 0;
  const comeco = maisDias(hoje(inicio), dias);
  const fim = maisDias(hoje(termino), dias);
  return { inicio: comeco, termino: fim.getTime() < minuto ? maisDias(fim.getTime(), 1) : fim };
}

function maisDias(data: number, dias: number): Date {
  const resultado = new Date(data);
  resultado.setDate(resultado.getDate() + dias);
  return resultado;
}
