import { somarDias } from './calendario';

/**
 * Days and times as calendar and clock of the business show them, whatever zone this device or server is in. A day is a
 * text, "2024-03-10", and so is a time, "18:30".
 */

const FUSO_PADRAO = 'America/Sao_Paulo';

/** Holds where a call names no zone. */
let fusoAtual = FUSO_PADRAO;
const relogios = new Map<string, Intl.DateTimeFormat>();

/** The app serves one business at a time, and goes by its clock from then on. */
export function usarFuso(fuso: string | null | undefined): void {
  fusoAtual = fuso || FUSO_PADRAO;
}

export function diaEm(momento: Date, fuso?: string | null): string {
  return mostrado(momento, fuso).slice(0, 10);
}

export function horaEm(momento: Date, fuso?: string | null): string {
  return mostrado(momento, fuso).slice(11, 16);
}

/** The moment at which they show that day and time; without a time, the first moment of the day. */
export function momentoDe(dia: string, hora = '00:00', fuso?: string | null): Date {
  const [horas, minutos, segundos = 0] = hora.split(':').map(Number);
  const procurado = Date.parse(`${dia}T00:00Z`) + ((horas! * 60 + minutos!) * 60 + segundos) * 1000;
  const adiantado = (momento: number) => Date.parse(`${mostrado(new Date(momento), fuso)}Z`) - momento;
  const perto = procurado - adiantado(procurado);
  const certo = procurado - adiantado(perto);
  // Where the clock is put forward, it leaves out an hour: what lies in it comes right after.
  return new Date(certo + adiantado(certo) === procurado ? certo : Math.max(perto, certo));
}

export function fimDoDia(dia: string, fuso?: string | null): Date {
  return new Date(momentoDe(somarDias(dia, 1), '00:00', fuso).getTime() - 1);
}

/** The first moment, from the given one on, at which the clock shows that time. */
export function naHora(hora: string, aPartirDe: Date, fuso?: string | null): Date {
  const dia = diaEm(aPartirDe, fuso);
  const hoje = momentoDe(dia, hora, fuso);
  return hoje >= aPartirDe ? hoje : momentoDe(somarDias(dia, 1), hora, fuso);
}

/** "2024-03-10T18:30:15" */
function mostrado(momento: Date, fuso?: string | null): string {
  const timeZone = fuso || fusoAtual;
  let relogio = relogios.get(timeZone);
  if (!relogio) {
    // Sweden writes dates as computers do.
    relogio = new Intl.DateTimeFormat('sv-SE', { timeZone, dateStyle: 'short', timeStyle: 'medium' });
    relogios.set(timeZone, relogio);
  }
  return relogio.format(momento).replace(' ', 'T');
}
