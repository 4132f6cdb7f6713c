import type { Usuario } from '../../../app/accounts/usuario';
import { temEsseCelular } from '../../../app/customers/cliente-conhecido';
import type { Business } from '../business';
import { celularReal } from './celular';

/** Whether the business knows somebody else by that number. Neither an order nor a member of the staff makes it another one's. */
export function numeroDeOutro(
  { documents }: Pick<Business, 'documents'>,
  local: string,
  id: string,
  celular: string | null | undefined,
): boolean {
  const numero = celularReal(celular);
  const comEle = numero ? documents.find<Usuario>(`locais/${local}/usuarios`, { where: { celular: numero } }) : [];
  return comEle.some((outro) => outro.id !== id && temEsseCelular(outro));
}
