import type { Local } from '../../../app/core/business-document/local';
import { recebePedidos } from '../../../app/hours/horario';
import type { Autor } from '../accounts/equipe';
import type { Business } from '../business';
import type { Stored } from '../frame/plain-values';
import type { Turno } from './turno';

/**
 * Keeps who has the orders of a shift finished sooner than they would have been by `antes`, which the shift was before, or by what
 * its business said then. Customers read the shift itself, and no names of the staff.
 */
export function lembrarQuemEncerra(
  { documents, equipe, memory }: Pick<Business, 'documents' | 'equipe' | 'memory'>,
  { local, uid }: Autor,
  antes: Turno | undefined,
  agora: Turno | undefined,
  empresaAntes = documents.get<Local>(`locais/${local}`),
): void {
  const empresa = documents.get<Local>(`locais/${local}`);
  if (quandoFinaliza(agora, empresa) < quandoFinaliza(antes, empresaAntes)) {
    memory.set(chave(local, agora!.inicio!), equipe.nome(local, uid));
  }
}

/** Nobody when they were finished as always. */
export function quemEncerrou({ memory }: Pick<Business, 'memory'>, local: string, inicio: Date): string | undefined {
  return memory.get<string>(chave(local, inicio)) || undefined;
}

/** In milliseconds, as far as it is known; 0 once the shift has ended. */
function quandoFinaliza(turno: Turno | undefined, empresa: Stored<Local> | undefined): number {
  if (!turno?.inicio || !(turno.finalizarPedidos ?? empresa?.finalizarPedidos)) return Infinity;
  return recebePedidos(turno) ? Number(turno.termino ?? Infinity) : 0;
}

function chave(local: string, inicio: Date): string {
  return `quem-encerrou/${local}/${inicio.toISOString()}`;
}
