import type { Autor } from '../accounts/equipe';
import type { Business } from '../business';

/** Keeps who ends a shift, at once or earlier than it was to. Customers read the shift itself, and no names of the staff. */
export function lembrarQuemEncerra(
  { equipe, memory }: Pick<Business, 'equipe' | 'memory'>,
  { local, uid }: Autor,
  inicio: Date,
): void {
  memory.set(chave(local, inicio), equipe.nome(local, uid));
}

/** Nobody when it has ended by itself. */
export function quemEncerrou({ memory }: Pick<Business, 'memory'>, local: string, inicio: Date): string | undefined {
  return memory.get<string>(chave(local, inicio)) || undefined;
}

function chave(local: string, inicio: Date): string {
  return `quem-encerrou/${local}/${inicio.toISOString()}`;
}
