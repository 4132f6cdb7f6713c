import { somarDias } from '../../../app/core/time/calendario';
import { momentoDe } from '../../../app/core/time/fuso';
import type { Periodo } from '../../../app/core/time/periodos';

/** The part of a search that finds what has its moment in one of these days, by the calendar of the business. */
export function nosDias({ inicio, termino }: Periodo, fuso: string | null | undefined): { from: Date; until: Date } {
  return { from: momentoDe(inicio, '00:00', fuso), until: momentoDe(somarDias(termino, 1), '00:00', fuso) };
}
