import type { Documents, Found } from '../frame/documents';
import type { Turno } from './turno';
import type { Vaga } from './vagas';

/** The slot of a shift that was chosen, if it is one of these. */
export function vagaDoTurno(
  documents: Documents,
  local: string,
  turno: Turno,
  { id, inicio }: { id?: string; inicio: Date },
): Found<Vaga> | undefined {
  const vagas = documents.find<Vaga>(`locais/${local}/horarios_caixa/${turno.id}/horarios`);
  // The staff may have moved the slot since. The slots of another week have the same ids.
  const movida = turno.inicio && inicio >= turno.inicio ? vagas.find((vaga) => vaga.id === id) : undefined;
  return movida ?? vagas.find((vaga) => vaga.inicio.getTime() === inicio.getTime());
}
