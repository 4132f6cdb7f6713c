import { Recusa } from '../../../app/core/recusa';
import { StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { Impressao } from '../../../app/printing/impressao';
import type { Business } from '../business';

/** The kitchen makes what its printer says. So only orders are printed that nobody can take back without a trace. */
export function impressoes({ documents, duties }: Business): void {
  duties.refuse<Impressao>('impressoes', ({ before, after, byClient, local }) => {
    if (!byClient || !after?.pedido || after.pedido === before?.pedido) return;
    const { status } = documents.get<Pedido>(`locais/${local}/pedidos/${after.pedido}`) ?? {};
    if (!status || status === StatusPedido.emCadastro) throw new Recusa('Este pedido ainda não foi feito.');
  });
}
