import { Recusa } from '../../../app/core/recusa';
import { StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import { StatusProduto } from '../../../app/orders/record/produto-pedido';
import type { Business } from '../business';
import type { Data, Stored } from '../frame/plain-values';
import { peloCliente } from '../orders/pelo-cliente';
import { vale } from '../orders/vale';
import { MontarPedido } from './montar-pedido';
import { VersoesRecentes } from './versoes-recentes';

/** Within a quarter of an hour. */
const PEDIDOS_DO_CLIENTE = 100;

/** What a customer sends is a wish. The order that is stored, the server writes, whenever he saves it. */
export function compra(business: Business): void {
  const { attempts, duties, equipe } = business;
  const versoes = new VersoesRecentes(business);
  versoes.lembrar();

  duties.fulfil<Pedido>('pedidos', (change) => {
    const { before, after, id, local, time, uid } = change;
    if (!after || !peloCliente(equipe, change)) return undefined;
    // Judged together, each of them would have the last use of a coupon or the last place in a slot.
    if (change.hasSiblings) throw new Recusa('Faça um pedido de cada vez.');
    // Whoever gives up an order changes nothing else in it.
    if (before && after.status === StatusPedido.cancelado) return desistencia(before);
    const catalogo = versoes.agora();
    const pedido = new MontarPedido(business, catalogo, local, id).montar(uid!, after, before);
    // The staff's list of a shift finds its orders by this date.
    return { ...pedido, data_hora: catalogo.turno(local)?.inicio ?? time };
  });

  // Each new order rings in the kitchen.
  duties.follow<Pedido>('pedidos', (change) => {
    const { before, after, uid } = change;
    const colocou = after && vale(after) && !(before && vale(before)) && peloCliente(equipe, change);
    if (colocou && attempts.count({ [`pedido ${uid}`]: PEDIDOS_DO_CLIENTE })) {
      throw new Recusa('Você fez muitos pedidos em pouco tempo. Tente novamente mais tarde.');
    }
  });
}

function desistencia({ produtos }: Stored<Pedido>): Data {
  const cancelados = (produtos ?? []).map((linha) => ({ ...linha, statusProduto: StatusProduto.cancelado }));
  return { status: StatusPedido.cancelado, produtos: cancelados, cli_cancelou: true };
}
