import { StatusPedido, type Pedido } from '../../../app/orders/pedido';
import type { Business } from '../business';
import { ultimoTurno } from '../hours/turno';
import { vale } from '../orders/vale';
import { ConferirPedido } from './conferir-pedido';
import { VersoesRecentes } from './versoes-recentes';

/**
 * No customer names his own price. His order is worth what the catalog says, whoever takes it out of the draft: he
 * himself, a payment or the clock; and whenever he changes it later.
 */
export function compra(business: Business): void {
  const { documents, duties, equipe } = business;
  const versoes = new VersoesRecentes(business);
  versoes.lembrar();

  // Read once for each commit: while its orders are completed, which takes more than one round, nothing else changes.
  let catalogo = versoes.agora();
  duties.refuse('pedidos', () => {
    catalogo = versoes.agora();
  });

  duties.complete<Pedido>('pedidos', (change) => {
    const { before, after, byClient, id, local, time, uid } = change;
    const aceito = before && vale(before) ? before : undefined;
    const doCliente = byClient && !equipe.membro(local, uid) && after.status !== StatusPedido.cancelado;
    // The staff's list of a shift finds its orders by this date.
    if (doCliente) change.set({ id, data_hora: ultimoTurno(documents, local)?.inicio ?? time });
    const colocado = !byClient && before && !aceito && after.cliente_solicitou;
    if (vale(after) && (doCliente || colocado)) {
      change.set(new ConferirPedido(business, catalogo).conferir(local, { ...after, id }, aceito));
    }
  });
}
