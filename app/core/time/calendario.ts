/** Counts with days that are written as "2024-03-10". What day it is where the business stands, `fuso.ts` tells. */

const DIA_MS = 24 * 60 * 60 * 1000;

export function somarDias(dia: string, quantos: number): string {
  return escrever(new Date(Date.parse(dia) + quantos * DIA_MS));
}

/** The same day of another month, or its last one where it is shorter. */
export function somarMeses(dia: string, quantos: number): string {
  const [ano, mes, diaDoMes] = dia.split('-').map(Number);
  const ultimo = new Date(Date.UTC(ano!, mes! + quantos, 0));
  ultimo.setUTCDate(Math.min(diaDoMes!, ultimo.getUTCDate()));
  return escrever(ultimo);
}

/** Negative when the second day comes before the first. */
export function diasEntre(de: string, ate: string): number {
  return (Date.parse(ate) - Date.parse(de)) / DIA_MS;
}

/** Sunday is 1, as in `numeroDaSemana`. */
export function diaDaSemana(dia: string): number {
  return new Date(dia).getUTCDay() + 1;
}

/** A stored date as people read it: "05/03/1990", or "05/03". */
export function dataLegivel(texto: string | null | undefined): string {
  if (!texto) return '';
  const partes = texto.slice(0, 10).split('-');
  return (partes.length === 3 ? partes.toReversed() : partes).join('/');
}

function escrever(data: Date): string {
  return data.toISOString().slice(0, 10);
}
