import { Recusa } from '../../../app/core/recusa';
import { StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import { StatusProduto } from '../../../app/orders/record/produto-pedido';
import type { Business } from '../business';
import type { Data, Stored } from '../frame/plain-values';
import { peloCliente } from '../orders/pelo-cliente';
import { vale } from '../orders/vale';
import { ConferirPedido, CONTA } from './conferir-pedido';
import { temFormaDePedido } from './forma-do-pedido';
import { VersoesRecentes } from './versoes-recentes';

/** Within a quarter of an hour. */
const PEDIDOS_DO_CLIENTE = 100;

/**
 * No customer names his own price. His order is worth what the catalog says, whoever takes it out of the draft: he
 * himself, a payment or the clock; and whenever he changes it later.
 */
export function compra(business: Business): void {
  const { attempts, duties, equipe } = business;
  const versoes = new VersoesRecentes(business);
  versoes.lembrar();

  // Read once for each commit: while its orders are completed, which takes more than one round, nothing else changes.
  let catalogo = versoes.agora();
  duties.refuse<Pedido>('pedidos', (change) => {
    catalogo = versoes.agora();
    if (!peloCliente(equipe, change)) return;
    if (!temFormaDePedido(change.after)) {
      throw new Recusa('O pedido está incompleto. Volte ao carrinho e tente novamente.');
    }
    // Judged together, each of them would have the last use of a coupon or the last place in a slot.
    if (change.hasSiblings) throw new Recusa('Faça um pedido de cada vez.');
  });

  // Each new order rings in the kitchen.
  duties.follow<Pedido>('pedidos', (change) => {
    const { before, after, uid } = change;
    const colocou = after && vale(after) && !(before && vale(before)) && peloCliente(equipe, change);
    if (colocou && attempts.count({ [`pedido ${uid}`]: PEDIDOS_DO_CLIENTE })) {
      throw new Recusa('Você fez muitos pedidos em pouco tempo. Tente novamente mais tarde.');
    }
  });

  duties.complete<Pedido>('pedidos', (change) => {
    const { before, after, byClient, id, local, time } = change;
    const doCliente = peloCliente(equipe, change);
    // Whoever gives up an order changes nothing else in it.
    if (doCliente && before && after.status === StatusPedido.cancelado) return change.set(desistencia(before));
    // The staff's list of a shift finds its orders by this date.
    if (doCliente) change.set({ id, data_hora: catalogo.turno(local)?.inicio ?? time });
    const aceito = before && vale(before) ? before : undefined;
    const colocado = !byClient && before && !aceito && after.cliente_solicitou;
    if (vale(after) && (doCliente || colocado)) {
      change.set(new ConferirPedido(business, catalogo).conferir(local, { ...after, id }, aceito));
    }
  });
}

function desistencia(pedido: Stored<Pedido>): Data {
  const conta = Object.fromEntries(CONTA.map((campo) => [campo, pedido[campo]]));
  const produtos = (pedido.produtos ?? []).map((linha) => ({ ...linha, statusProduto: StatusProduto.cancelado }));
  return { ...conta, produtos, cli_cancelou: true };
}
