import { diaDaSemana } from '../core/time/calendario';
import { diaEm } from '../core/time/fuso';
import type { DiaFuncionamento } from './dia-funcionamento';
import { minutosDe, minutosEm } from './hora';

/** When the business opens next this week, such as "hoje - 18:00". The days come Sunday first. */
export function proximaAbertura(dias: DiaFuncionamento[], agora: Date, fuso?: string): string | undefined {
  // Position in the list and weekday number are matched here, so an incomplete week works as long
  // as it holds today.
  const hoje = dias.findIndex(({ numeroDaSemana }) => numeroDaSemana === diaDaSemana(diaEm(agora, fuso)));
  if (hoje < 0) return undefined;
  // The search stops at the end of the list and does not wrap round to Sunday.
  for (const dia of dias.slice(hoje)) {
    const ehHoje = dia === dias[hoje];
    // Today a period starting in the current minute still counts; on later days the first open
    // period in stored order is taken.
    const periodo = dia.horariosDia.find(
      ({ aberto, inicio }) => aberto && (!ehHoje || minutosDe(inicio) >= minutosEm(agora, fuso)),
    );
    if (dia.aberto && periodo) return `${ehHoje ? 'hoje' : dia.diaDaSemana} - ${periodo.inicio}`;
  }
  return undefined;
}
