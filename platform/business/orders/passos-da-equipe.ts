import { PermissaoPedido } from '../../../app/accounts/usuario';
import { numero } from '../../../app/core/dinheiro';
import { Recusa } from '../../../app/core/recusa';
import { ajustesDaEquipe } from '../../../app/orders/record/ajustes-da-equipe';
import { chaveDoCliente } from '../../../app/orders/record/chave-do-cliente';
import { CENTAVO } from '../../../app/orders/record/descontado';
import type { Pedido } from '../../../app/orders/record/pedido';
import { tirouProduto } from '../../../app/orders/record/tirou-produto';
import { SEM_PERMISSAO } from '../accounts/equipe';
import type { Business } from '../business';
import { legivel } from '../frame/em-uma-linha';
import { mesmasLinhas } from './mesmas-linhas';
import { pelaEquipe } from './pelo-cliente';

/** What a customer has decided, or the back end for him. */
const DO_CLIENTE = [
  'cliente_solicitou',
  'cli_cancelou',
  'desc',
  'pontos',
  'cupom',
  'cupomId',
  'cartaoPagamento',
  'adquirentePix',
  'pendenteNovo',
  'pendenteAgendamento',
] satisfies (keyof Pedido)[];

/** What a customer was told stays as it was, and whoever only takes orders further changes nothing of what was ordered. */
export function passosDaEquipe({ duties, equipe }: Business): void {
  duties.keep<Pedido>('pedidos', DO_CLIENTE, (change) => pelaEquipe(equipe, change));
  // Whoever has ordered in the app earns and owes what the order brings.
  duties.keep<Pedido>('pedidos', ['cliente'], ({ before, after }) => {
    return Boolean(before?.cliente_solicitou && before.cliente?.uid !== after?.cliente?.uid);
  });
  // Nobody else earns by an order that does not name him: all the guests without an account could eat for one of the staff.
  duties.keep<Pedido>('pedidos', ['cliente'], (change) => {
    const { cliente } = change.after ?? {};
    return pelaEquipe(equipe, change) && Boolean(chaveDoCliente(cliente)) && !legivel(cliente?.nome);
  });

  // Only whoever carries it says that it has arrived. Then nobody asks for its money at the door any more.
  duties.keep<Pedido>('pedidos', ['entregou'], ({ before, local, uid }) => {
    const entregador = equipe.membro(local, uid)?.entregador?.id;
    return !entregador || entregador !== before?.entregador?.id;
  });

  // Which fields and steps each permission opens, the access rules say. They cannot look into the lines, nor add up.
  duties.refuse<Pedido>('pedidos', (change) => {
    const { before, after, local, uid } = change;
    if (!before || !after || !pelaEquipe(equipe, change)) return;
    if (equipe.pode(local, uid, PermissaoPedido.cadastrar)) return;
    const mesmaConta = mesmasLinhas(before, after) && Math.abs(semAjustes(before) - semAjustes(after)) < CENTAVO;
    // What a line took would be back in the stock, and nobody else would know what became of it.
    if (!mesmaConta || tirouProduto(before, after)) throw new Recusa(SEM_PERMISSAO);
  });
}

/** What was ordered, without what is added and taken off when it is paid. */
function semAjustes(pedido: Pedido): number {
  return numero(pedido.valor_total) - numero(pedido.valor_entrega) - ajustesDaEquipe(pedido);
}
