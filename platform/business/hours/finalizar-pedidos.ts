/*
 * Watches shifts and starts a sweep over the orders of one as soon as it is closed together with
 * its orders. The sweep then works through them in the background, setting those under way to
 * finished with all their lines ready. Changes by clients to a shift or to the business are also
 * passed on, to remember who closes, and the sweep asks for that name later.
 */
import type { Local } from '../../../app/core/business-document/local';
import { terminouComPedidos } from '../../../app/hours/horario';
import { StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import { StatusProduto } from '../../../app/orders/record/produto-pedido';
import type { Business } from '../business';
import { lembrarQuemEncerra, quemEncerrou } from './quem-encerrou';
import { ultimoTurno, type Turno } from './turno';

/** Under way; also new ones, on which somebody still has to act. */
export const EM_ANDAMENTO: (StatusPedido | null)[] = [
  StatusPedido.novo,
  StatusPedido.confirmado,
  StatusPedido.andamento,
  StatusPedido.entregando,
  StatusPedido.prontoRetirar,
  StatusPedido.finalizadoCliente,
];

/** Finishes the orders of a closed shift, if the staff has said so before or after closing it. */
export function finalizarPedidos(business: Business): void {
  const { clock, documents, duties, sweeps } = business;
  const finalizar = sweeps.define<Pedido, string>({
    name: 'finalizar-pedidos',
    collection: 'pedidos',
    // The note waits in memory and is compared as JSON, so the start travels as text and becomes a
    // date again here.
    where: (inicio) => ({ data_hora: new Date(inicio) }),
    perform: ({ id, status, produtos }, local, inicio) => {
      // Orders already finished or called off keep their state.
      if (!EM_ANDAMENTO.includes(status)) return;
      documents.update(`locais/${local}/pedidos/${id}`, {
        status: StatusPedido.finalizado,
        produtos: (produtos ?? []).map((linha) => ({ ...linha, statusProduto: StatusProduto.pronto })),
        quemFinalizou: quemEncerrou(business, local, new Date(inicio)),
      });
    },
    // Nobody would see it any more. The next shift may have begun meanwhile.
    giveUp: ({ id }, local) => {
      // Moved to the latest shift, the order is in front of the staff again.
      const data_hora = ultimoTurno(documents, local)!.inicio;
      documents.update(`locais/${local}/pedidos/${id}`, { data_hora, ultimoPasso: clock.now() });
    },
  });

  duties.keep('pedidos', ['quemFinalizou']);
  duties.follow<Turno>('horarios_caixa', (change) => {
    const { before, after, byClient, local } = change;
    if (!after?.inicio) return;
    if (byClient) lembrarQuemEncerra(business, change, before, after);
    // Starts on the transition alone, so a later edit of a closed shift does not sweep again.
    if (terminouComPedidos(after) && !terminouComPedidos(before)) finalizar(local, after.inicio.toISOString());
  });
  duties.follow<Local>('locais', (change) => {
    if (!change.byClient) return;
    const turno = ultimoTurno(documents, change.local);
    lembrarQuemEncerra(business, change, turno, turno, change.before);
  });
}
