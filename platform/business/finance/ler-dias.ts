import type { Local } from '../../../app/core/business-document/local';
import { somarDias } from '../../../app/core/time/calendario';
import { momentoDe } from '../../../app/core/time/fuso';
import type { Periodo } from '../../../app/core/time/periodos';
import type { Business } from '../business';
import { Refusal } from '../frame/api';
import type { Dia } from './demonstrativos';
import { estaRecontando } from './recontagem';

/** What came and went on each day of a period, by the calendar of the business. */
export function lerDias(
  { documents, memory }: Pick<Business, 'documents' | 'memory'>,
  local: string,
  { inicio, termino }: Periodo,
): Dia[] {
  // Better no report than one that lacks half of the orders.
  if (estaRecontando(memory, local)) throw new Refusal(503, 'Os valores estão sendo recalculados. Aguarde.');
  const fuso = documents.get<Local>(`locais/${local}`)?.timezone;
  return documents.find<Dia>(`locais/${local}/balancos_diario`, {
    orderBy: 'dia',
    from: momentoDe(inicio, '00:00', fuso),
    until: momentoDe(somarDias(termino, 1), '00:00', fuso),
  });
}
