import { diaEm } from '../../time/fuso';

/** Where the wheels start while no date is known: most customers were born around then. */
const IDADE_INICIAL = 25;

interface Data {
  dia: number;
  mes: number;
  ano: number;
}

/** The parts of "1990-03-05", or of "05-03" without a year. A leap year stands for any. */
export function partesDaData(texto: string | null | undefined, maximo?: string): Data {
  const partes = (texto ?? '').slice(0, 10).split('-').map(Number);
  if (partes.length === 3) return { ano: partes[0]!, mes: partes[1]!, dia: partes[2]! };
  if (partes.length === 2) return { ano: 2000, mes: partes[1]!, dia: partes[0]! };
  return { ano: maximo ? Number(maximo.slice(0, 4)) - IDADE_INICIAL : 2000, mes: 1, dia: 1 };
}

export function diasDoMes(mes: number, ano: number): number {
  return new Date(ano, mes, 0).getDate();
}

/** 5 March is "05-03". */
export function diaDoAno(dia: number, mes: number): string {
  return [dia, mes].map((parte) => String(parte).padStart(2, '0')).join('-');
}

/** Whole years from a date of birth to the day of that moment. */
export function anosCompletos(nascimento: string, momento: Date): number {
  const hoje = diaEm(momento);
  const anos = Number(hoje.slice(0, 4)) - Number(nascimento.slice(0, 4));
  return hoje.slice(5) >= nascimento.slice(5, 10) ? anos : anos - 1;
}
