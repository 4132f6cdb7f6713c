import { centavos } from '../../../app/core/dinheiro';
import { recebimentos } from '../../../app/finance/recebimentos';
import { pagaPeloApp, pagoOnline } from '../../../app/orders/record/pago-online';
import { SEM_VENDA, type Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import type { Stored } from '../frame/plain-values';
import { Cobrancas } from '../payment/cobrancas';
import { antesDaLoja, comALoja } from './com-a-loja';

/** Gives the money back when an order that was paid in the app is called off or deleted, or has become cheaper. */
export function estornos(business: Business): void {
  const cobrancas = new Cobrancas(business);
  business.duties.follow<Pedido>('pedidos', ({ before, after, local, id }) => {
    const cancelou = vende(before) && !vende(after);
    // Whoever has paid in the app and then places another order, to be paid at the door or for nothing, would pay twice.
    const pagaDeOutroJeito = antesDaLoja(before) && comALoja(after) && !pagoOnline(after!);
    if (cancelou || pagaDeOutroJeito) cobrancas.desfazer(local, id);
    else if (barateou(before, after)) cobrancas.devolverAlemDe(local, id, recebidoNoApp(after!));
  });
}

/** What a customer has paid for a draft is weighed against what he orders in the end. */
function barateou(before: Stored<Pedido> | undefined, after: Stored<Pedido> | undefined): boolean {
  const naLoja = before && vende(after) && !antesDaLoja(before) && !antesDaLoja(after);
  return Boolean(naLoja) && centavos(after!.valor_total) < centavos(before!.valor_total);
}

function recebidoNoApp(pedido: Stored<Pedido>): number {
  const noApp = recebimentos(pedido).filter(({ fp }) => pagaPeloApp({ forma_pagamento: fp }));
  return noApp.reduce((soma, { valor }) => soma + centavos(valor), 0) / 100;
}

function vende(pedido: Pedido | undefined): boolean {
  return !!pedido && !SEM_VENDA.includes(pedido.status);
}
