import type { DiaFuncionamento } from './dia-funcionamento';
import { diaDaSemana, minutosDaData, minutosDe } from './hora';

/** When the business opens next this week, such as "hoje - 18:00". The days come Sunday first. */
export function proximaAbertura(dias: DiaFuncionamento[], agora: Date): string | undefined {
  const hoje = dias.findIndex(({ numeroDaSemana }) => numeroDaSemana === diaDaSemana(agora));
  if (hoje < 0) return undefined;
  for (const dia of dias.slice(hoje)) {
    const ehHoje = dia === dias[hoje];
    const periodo = dia.horariosDia.find(
      ({ aberto, inicio }) => aberto && (!ehHoje || minutosDe(inicio) >= minutosDaData(agora)),
    );
    if (dia.aberto && periodo) return `${ehHoje ? 'hoje' : dia.diaDaSemana} - ${periodo.inicio}`;
  }
  return undefined;
}

/** Whether one of the day's periods still lies ahead. */
export function abreMaisTarde(dias: DiaFuncionamento[], agora: Date): boolean {
  const hoje = dias.find(({ numeroDaSemana }) => numeroDaSemana === diaDaSemana(agora));
  return Boolean(hoje?.horariosDia.some(({ inicio }) => minutosDe(inicio) > minutosDaData(agora)));
}
