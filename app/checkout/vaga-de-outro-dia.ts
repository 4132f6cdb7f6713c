import { Timestamp } from 'firebase/firestore';
import type { HorarioVenda } from '../hours/dia-funcionamento';
import { naLoja } from '../hours/hora';
import { HorarioAgendamento } from '../hours/horario-agendamento';

/** The slot of that day, "2030-03-01", at the hours that the weekly schedule gives it. */
export function vagaDoDia(
  dia: string,
  { inicio, termino }: Pick<HorarioVenda, 'inicio' | 'termino'>,
  fuso?: string,
): HorarioAgendamento {
  const comeco = momentoNaLoja(`${dia}T${inicio}`, fuso);
  const fim = momentoNaLoja(`${dia}T${termino}`, fuso);
  // A slot may run past midnight.
  const depois = fim > comeco ? fim : new Date(fim.getTime() + 24 * 60 * 60 * 1000);
  return new HorarioAgendamento({ inicio: Timestamp.fromDate(comeco), termino: Timestamp.fromDate(depois) });
}

/** The moment at which calendar and clock of the business show this, whatever zone the device is in. */
function momentoNaLoja(dataHora: string, fuso?: string): Date {
  const naTela = new Date(dataHora);
  return new Date(2 * naTela.getTime() - naLoja(naTela, fuso).getTime());
}
