import { Timestamp } from 'firebase/firestore';
import { dataLegivel } from './calendario';
import { diaEm, horaEm, momentoDe } from './fuso';

/** A moment as screens show it: "05/03/2024 - 09:07"; without the year, "05/03 - 09:07". */
export function dataHora(quando: Timestamp | null | undefined, comAno = true): string {
  if (!quando) return '';
  const dia = dataLegivel(diaEm(quando.toDate()));
  return `${comAno ? dia : dia.slice(0, 5)} - ${horaDoDia(quando)}`;
}

/** Its time alone, "09:07". */
export function horaDoDia(quando: Timestamp | null | undefined): string {
  return quando ? horaEm(quando.toDate()) : '';
}

/** A day, "2024-03-10", as documents store it. */
export function inicioDoDia(dia: string): Timestamp {
  return Timestamp.fromDate(momentoDe(dia));
}
