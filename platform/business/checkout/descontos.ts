import { decimal, dinheiro } from '../../../app/core/dinheiro';
import { Recusa } from '../../../app/core/recusa';
import { totalDoPedido } from '../../../app/checkout/total-do-pedido';
import type { Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import { CupomDoPedido } from './cupom-do-pedido';
import type { Desejo } from './desejo';
import { FidelidadeDoPedido } from './fidelidade-do-pedido';
import type { Catalogo } from './versoes-recentes';

/**
 * What points and a coupon take off an order, and what is left to pay: the total that the customer has seen, `visto`, or
 * nothing is sold. Each of the two takes its part of what the other has left, whichever came first.
 */
export function descontar(
  business: Pick<Business, 'clock' | 'documents' | 'memory'>,
  catalogo: Catalogo,
  pedido: Pedido & { id: string },
  { desc = 0, valor_total: visto }: Pick<Desejo, 'desc' | 'valor_total'>,
): Pick<Pedido, 'valor_total' | 'desc' | 'cupom' | 'pontos'> {
  const { valor_total: cheio } = totalDoPedido({ ...pedido, desc: 0 }, 0);
  const pelosPontos = Math.min(desc, cheio);
  const semPontos = decimal(cheio - pelosPontos);
  // Whoever pays with points buys for less, also for the minimum of a coupon.
  const reducoes = new CupomDoPedido(business, catalogo).reducoes({ ...pedido, valor_total: semPontos });
  const fidelidade = new FidelidadeDoPedido(business.documents, catalogo, pedido);
  fidelidade.conferirResgates();

  let maximo = Math.max(...reducoes(cheio));
  if (desc && !fidelidade.cobre(desc, cheio - maximo)) {
    // Then the points came first, and the coupon has less to take its part of.
    if (!fidelidade.cobre(desc, cheio)) throw new Recusa('O desconto da fidelidade mudou.');
    maximo = Math.max(...reducoes(semPontos));
  }
  // Half a cent may have been rounded the other way.
  const minimo = Math.max(decimal(Math.min(...reducoes(semPontos)) - 0.01), 0);
  // So much his app has taken off by the coupon. With a part of it he would have just enough left for free delivery.
  const cupom = decimal(semPontos - visto);
  if (cupom < minimo || cupom > maximo) {
    const total = dinheiro(Math.max(semPontos - maximo, 0));
    throw new Recusa(`O total do pedido mudou para ${total}. Confira o pedido e tente novamente.`);
  }
  const descontos = { desc: pelosPontos || null, cupom: cupom || null, valor_total: visto };
  return { ...descontos, pontos: fidelidade.pontos(descontos) };
}
