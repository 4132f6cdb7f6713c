import { PermissaoPedido } from '../../../app/accounts/usuario';
import { centavos } from '../../../app/core/dinheiro';
import { Recusa } from '../../../app/core/recusa';
import { recebidoNoApp } from '../../../app/orders/record/recebimentos';
import { pagoOnline } from '../../../app/orders/record/pago-online';
import { SEM_VENDA, type Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import type { DocumentChange } from '../frame/document-change';
import type { Stored } from '../frame/plain-values';
import { Cobrancas } from '../payment/cobrancas';
import { antesDaLoja } from './com-a-loja';
import { pelaEquipe } from './pelo-cliente';

const SEM_DEVOLUCAO =
  'Você não tem permissão para devolver o que o cliente pagou pelo app. Peça a quem pode cancelar pedidos.';

/** Gives the money back when an order that was paid in the app is called off or deleted, or has become cheaper. */
export function estornos(business: Business): void {
  const { duties, equipe } = business;
  const cobrancas = new Cobrancas(business);
  duties.follow<Pedido>('pedidos', (change) => {
    const { before, after, local, id } = change;
    const cancelou = vende(before) && !vende(after);
    // Whoever has paid in the app and then places another order, to be paid at the door or for nothing, would pay twice. So
    // would he whom the staff takes to a table meanwhile.
    const pagaDeOutroJeito = antesDaLoja(before) && naLoja(after) && !pagoOnline(after!);
    if (cancelou || pagaDeOutroJeito) cobrancas.desfazer(local, id);
    else if (barateou(before, after)) {
      const fica = recebidoNoApp(after!) / 100;
      if (cobrancas.conta(local, id).pago > fica && !podeDevolver(change)) throw new Recusa(SEM_DEVOLUCAO);
      cobrancas.devolverAlemDe(local, id, fica);
    }
  });

  /** Whoever may not call an order off gives back nothing of it either. */
  function podeDevolver(change: DocumentChange<Pedido>): boolean {
    return !pelaEquipe(equipe, change) || equipe.pode(change.local, change.uid, PermissaoPedido.cancelar);
  }
}

/** What a customer has paid for a draft is weighed against what he orders in the end. */
function barateou(before: Stored<Pedido> | undefined, after: Stored<Pedido> | undefined): boolean {
  return naLoja(before) && naLoja(after) && centavos(after!.valor_total) < centavos(before!.valor_total);
}

function naLoja(pedido: Pedido | undefined): boolean {
  return vende(pedido) && !antesDaLoja(pedido);
}

function vende(pedido: Pedido | undefined): boolean {
  return !!pedido && !SEM_VENDA.includes(pedido.status);
}
