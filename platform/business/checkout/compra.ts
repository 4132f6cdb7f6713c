import { isDeepStrictEqual } from 'node:util';
import { Recusa } from '../../../app/core/recusa';
import { recebidoNaLoja } from '../../../app/orders/record/recebimentos';
import { lerPedido } from '../../../app/orders/record/ler-pedido';
import { StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import { StatusProduto } from '../../../app/orders/record/produto-pedido';
import type { Business } from '../business';
import type { Data, Stored } from '../frame/plain-values';
import { comALoja } from '../orders/com-a-loja';
import { recusarDeOutroDia } from '../orders/de-outro-dia';
import { peloCliente } from '../orders/pelo-cliente';
import { vale } from '../orders/vale';
import { MontarPedido } from './montar-pedido';
import { VersoesRecentes } from './versoes-recentes';

type Guardado = Stored<Pedido>;

/** Within a quarter of an hour. Whoever saved his order without end would keep the staff from confirming it. */
const ALTERACOES_POR_PEDIDO = 60;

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
    const desistiu = after.status === StatusPedido.cancelado;
    if (before) exigirSoDele(before, desistiu ? 'cancelar' : 'alterar');
    // Whoever gives up an order changes nothing else in it.
    if (before && desistiu) return desistencia(before);
    if (comALoja(before) && attempts.count({ [`alteração ${local} ${id}`]: ALTERACOES_POR_PEDIDO })) {
      throw new Recusa('Muitas alterações. Tente novamente em alguns minutos.');
    }
    const catalogo = versoes.agora(local);
    // It would come into this shift at the prices of its own.
    if (before) recusarDeOutroDia(before, catalogo.turno(), time);
    const guardado = before && lerPedido(before);
    const enviado = guardado ? comoLido(after, before, guardado) : after;
    const pedido = new MontarPedido(business, catalogo, id).montar(uid!, enviado, guardado);
    // The staff's list of a shift finds its orders by this date, and reads them all before it shows one. What customers
    // have only begun would keep it waiting, so that is in no shift where the business does not want to see it.
    const naLista = vale({ ...guardado, ...pedido } as Guardado) || catalogo.empresa()?.config?.exibePedidosEmCadastro;
    return { ...pedido, data_hora: naLista ? (catalogo.turno()?.inicio ?? time) : null };
  });
}

/** What he has left as an older app had stored it is read as his screen has read it. */
function comoLido(after: Guardado, before: Guardado, lido: Guardado): Guardado {
  const campos = Object.entries(after).map(([nome, valor]) => {
    const campo = nome as keyof Guardado;
    return [campo, isDeepStrictEqual(valor, before[campo]) ? lido[campo] : valor];
  });
  return Object.fromEntries(campos) as Guardado;
}

/**
 * What the staff has worked on, was paid for or has given a receipt for is no longer its customer's alone: he may have eaten
 * of it, and what was taken off the bill was for all of it.
 */
function exigirSoDele(pedido: Guardado, acao: 'alterar' | 'cancelar'): void {
  if (recebidoNaLoja(pedido)) {
    throw new Recusa(`Não é possível ${acao}, pois você já pagou na loja. Fale com a equipe.`);
  }
  if (pedido.atendente || pedido.impresso) {
    throw new Recusa(`A equipe já mexeu neste pedido. Para ${acao}, fale com ela.`);
  }
  if (pedido.notaFiscal?.emitida) throw new Recusa(`Não é possível ${acao}, pois já emitimos a NFC-e!`);
}

function desistencia({ produtos }: Guardado): Data {
  const cancelados = (produtos ?? []).map((linha) => ({ ...linha, statusProduto: StatusProduto.cancelado }));
  return { status: StatusPedido.cancelado, produtos: cancelados, cli_cancelou: true };
}
