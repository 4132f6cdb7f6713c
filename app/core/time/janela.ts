import { somarDias } from './calendario';
import { horaEm, momentoDe } from './fuso';
import type { Periodo } from './periodos';

/** From one time of the day to another, "18:30", both included. "22:00" to "02:00" runs past midnight. */
export interface Janela {
  de: string;
  ate: string;
}

export function dentroDaJanela(momento: Date, { de, ate }: Janela, fuso?: string | null): boolean {
  const hora = horaEm(momento, fuso);
  return de <= ate ? de <= hora && hora <= ate : de <= hora || hora <= ate;
}

/** From the first moment of the windows of these days to their last one. One past midnight belongs to the day on which it begins. */
export function alcanceDaJanela({ inicio, termino }: Periodo, { de, ate }: Janela): { inicio: Date; termino: Date } {
  const ultimo = de <= ate ? termino : somarDias(termino, 1);
  return { inicio: momentoDe(inicio, de), termino: new Date(momentoDe(ultimo, ate).getTime() + 59_999) };
}
