import { horaEm } from './fuso';

/** From one time of the day to another, "18:30", both included. "22:00" to "02:00" runs past midnight. */
export interface Janela {
  de: string;
  ate: string;
}

export function dentroDaJanela(momento: Date, { de, ate }: Janela, fuso?: string | null): boolean {
  const hora = horaEm(momento, fuso);
  return de <= ate ? de <= hora && hora <= ate : de <= hora || hora <= ate;
}
