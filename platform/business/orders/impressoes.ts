import { Recusa } from '../../../app/core/recusa';
import { podeSerImpresso } from '../../../app/orders/guardas-pedido';
import type { Pedido } from '../../../app/orders/record/pedido';
import type { Impressao } from '../../../app/printing/impressao';
import type { Business } from '../business';
import { comALoja } from './com-a-loja';

/**
 * The kitchen makes what its printer says. So only orders are printed that nobody can take back without a trace, and from then
 * on not their customers either.
 */
export function impressoes({ documents, duties }: Business): void {
  duties.refuse<Impressao>('impressoes', ({ before, after, byClient, local }) => {
    if (!byClient || !after?.pedido || after.pedido === before?.pedido) return;
    const pedido = documents.get<Pedido>(`locais/${local}/pedidos/${after.pedido}`);
    if (!pedido || !podeSerImpresso(pedido)) throw new Recusa('Este pedido não pode ser impresso.');
  });

  duties.keep('pedidos', ['impresso']);
  duties.follow<Impressao>('impressoes', ({ before, after, local }) => {
    if (!after?.pedido || after.pedido === before?.pedido) return;
    const caminho = `locais/${local}/pedidos/${after.pedido}`;
    if (comALoja(documents.get<Pedido>(caminho))) documents.update(caminho, { impresso: true });
  });
}
