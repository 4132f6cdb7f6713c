import type { Periodo } from '../../../app/core/time/periodos';
import type { Business } from '../business';
import { Refusal } from '../frame/api';
import { fusoDoLocal } from '../hours/fuso-do-local';
import { nosDias } from '../hours/nos-dias';
import type { Dia } from './demonstrativos';
import { estaRecontando } from './recontagem';

/** What came and went on each day of a period, by the calendar of the business. */
export function lerDias(
  { documents, memory }: Pick<Business, 'documents' | 'memory'>,
  local: string,
  periodo: Periodo,
): Dia[] {
  // Better no report than one that lacks half of the orders.
  if (estaRecontando(memory, local)) throw new Refusal(503, 'Os valores estão sendo recalculados. Aguarde.');
  const doPeriodo = { orderBy: 'dia', ...nosDias(periodo, fusoDoLocal(documents, local)) };
  return documents.find<Dia>(`locais/${local}/balancos_diario`, doPeriodo);
}
