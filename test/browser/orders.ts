import { ultimoTurno } from '../../platform/business/hours/turno';
import type { Produto } from '../../app/catalog/produto';
import { numero } from '../../app/core/dinheiro';
import type { Platform } from '../../platform/platform';

/** Maria orders something in the current shift of the first business, to collect it; answers the order's path. */
export function placeOrder({ accounts, documents }: Platform, nome: string, pratos: string[] = []): string {
  const id = documents.newId();
  const path = `locais/centro/pedidos/${id}`;
  documents.set(path, {
    id,
    tipo: 'Levar',
    status: 'Novo',
    cliente_solicitou: true,
    cliente: { uid: accounts.find('email', 'maria@cantina.com')!.uid, nome },
    data_hora: ultimoTurno(documents, 'centro')!.inicio,
    produtos: pratos.map((prato) =>
      umDe(documents.find<Produto>(`locais/centro/produtos`, { where: { nome: prato } })),
    ),
    valor_total: 30,
    pago: false,
  });
  return path;
}

/** What costs only what is chosen with it has been chosen for 30. */
function umDe([produto]: { preco: string | number }[]) {
  return { produto: { ...produto, preco: numero(produto!.preco) || 30 }, qnt: 1, valor: 30, opcoes: [], ps: [] };
}

/** Nothing rings but what the walk itself orders. */
export function confirmAll({ documents }: Platform): void {
  const orders = 'locais/centro/pedidos';
  for (const { id } of documents.find(orders, { where: { status: 'Novo' } })) {
    documents.update(`${orders}/${id}`, { status: 'Confirmado' });
  }
}
