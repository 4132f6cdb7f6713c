import type { Timestamp } from 'firebase/firestore';
import type { Usuario } from '../accounts/usuario';

export interface Expiracao {
  dataExpiracaoProxima: Timestamp;
  /** Everything that the customer has collected. */
  totalExpirando: number;
}

/** When the products expire that were earned first. */
export function proximaExpiracao({ pontos, scoreProdutos }: Usuario): Expiracao | undefined {
  if (!scoreProdutos) return undefined;
  const [primeiro] = (pontos ?? [])
    .filter(({ ganho, produtoId, dataExpiracao, expirado }) => ganho && produtoId && dataExpiracao && !expirado)
    .toSorted((a, b) => a.data.toMillis() - b.data.toMillis());
  return primeiro && { dataExpiracaoProxima: primeiro.dataExpiracao!, totalExpirando: scoreProdutos };
}
