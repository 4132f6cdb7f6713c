import type { Usuario } from '../accounts/usuario';

/** The key of the customer's document. */
export function chaveDo({ id, uid }: Pick<Usuario, 'id' | 'uid'>): string {
  return (id || uid)!;
}
