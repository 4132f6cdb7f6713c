import type { Timestamp } from 'firebase/firestore';
import type { Usuario } from '../accounts/usuario';
import { produtosGuardados } from './produtos-guardados';

export interface Expiracao {
  dataExpiracaoProxima: Timestamp;
  /** Everything that the customer has collected. */
  totalExpirando: number;
}

/** When the oldest products expire that the customer still has. */
export function proximaExpiracao({ pontos, scoreProdutos }: Usuario): Expiracao | undefined {
  if (!scoreProdutos) return undefined;
  const [primeiro] = produtosGuardados(pontos ?? [], scoreProdutos)
    .filter(({ entrada, guardados }) => guardados && entrada.dataExpiracao)
    .toSorted((a, b) => a.entrada.data.toMillis() - b.entrada.data.toMillis());
  return primeiro && { dataExpiracaoProxima: primeiro.entrada.dataExpiracao!, totalExpirando: scoreProdutos };
}
