import { ultimoTurno } from '../../platform/business/hours/turno';
import type { Platform } from '../../platform/platform';

/** Maria orders something in the current shift of the first business, to collect it; answers the order's path. */
export function placeOrder({ accounts, documents }: Platform, nome: string): string {
  const id = documents.newId();
  const path = `locais/centro/pedidos/${id}`;
  documents.set(path, {
    id,
    tipo: 'Levar',
    status: 'Novo',
    cliente_solicitou: true,
    cliente: { uid: accounts.find('email', 'maria@cantina.com')!.uid, nome },
    data_hora: ultimoTurno(documents, 'centro')!.inicio,
    produtos: [],
    valor_total: 30,
    pago: false,
  });
  return path;
}
