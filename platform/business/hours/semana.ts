import { lerDia, type DiaFuncionamento } from '../../../app/hours/dia-funcionamento';
import type { Documents } from '../frame/documents';

/** The weekly schedule of a business, Sunday first. */
export function lerSemana(documents: Documents, local: string): DiaFuncionamento[] {
  const porDia = { orderBy: 'numeroDaSemana' };
  return documents.find<DiaFuncionamento>(`locais/${local}/dias_funcionamento`, porDia).map(lerDia);
}
