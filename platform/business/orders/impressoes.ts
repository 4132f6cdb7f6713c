import { isDeepStrictEqual } from 'node:util';
import { Recusa } from '../../../app/core/recusa';
import { podeSerImpresso } from '../../../app/orders/guardas-pedido';
import { TipoPedido, type Pedido } from '../../../app/orders/record/pedido';
import { esperaPeloPrograma, type Impressao } from '../../../app/printing/impressao';
import type { Business } from '../business';
import type { DocumentChange } from '../frame/document-change';
import { comALoja } from './com-a-loja';

/** One tap prints on every printer. */
const UM_MINUTO_MS = 60_000;

/**
 * The kitchen makes what its printer says. So only orders are printed that nobody can take back without a trace, and from then
 * on not their customers either. Who has had it made, and for which table, stands in the order, also when a ticket has only new
 * dishes: with another time, each is a new one.
 */
export function impressoes({ documents, duties, equipe }: Business): void {
  duties.refuse<Impressao>('impressoes', (change) => {
    if (!change.byClient || !pedeTicket(change)) return;
    const pedido = documents.get<Pedido>(caminhoDoPedido(change));
    if (!pedido || !podeSerImpresso(pedido)) throw new Recusa('Este pedido não pode ser impresso.');
  });

  duties.keep<Pedido>('pedidos', ['impresso', 'impressoes']);
  duties.follow<Impressao>('impressoes', (change) => {
    const caminho = caminhoDoPedido(change);
    const pedido = pedeTicket(change) && documents.get<Pedido>(caminho);
    if (!pedido) return;
    const { local, time: data, uid } = change;
    const { impressoes = [], numero_mesa, tipo } = pedido;
    const mesa = tipo === TipoPedido.consumir ? numero_mesa : null;
    const nova = { nome: equipe.membro(local, uid)?.nome ?? '', mesa, data };
    const ultima = impressoes.at(-1);
    const repetida =
      ultima?.nome === nova.nome && ultima.mesa === nova.mesa && +nova.data - +ultima.data < UM_MINUTO_MS;
    documents.update(caminho, {
      ...(comALoja(pedido) && { impresso: true }),
      ...(!repetida && { impressoes: [...impressoes, nova] }),
    });
  });
}

/** Also one that was written before may be made one of another order, or sent to another printer, or there once more. */
function pedeTicket({ before, after }: DocumentChange<Impressao>): boolean {
  if (!after?.pedido) return false;
  const outro = after.pedido !== before?.pedido || after.completo !== before.completo;
  return outro || (esperaPeloPrograma(after.status) && !isDeepStrictEqual(before, after));
}

function caminhoDoPedido({ after, local }: DocumentChange<Impressao>): string {
  return `locais/${local}/pedidos/${after?.pedido}`;
}
