import { StatusPagamento } from '../../../app/orders/record/pedido';
import type { Bindings } from '../../web/caller';
import type { Business } from '../business';
import { cartoes } from './cartoes';
import type { PagamentoGuardado } from './cobrancas';
import { credenciais } from './credenciais';
import { pagar } from './pagar';
import { pedidosPagos } from './pedidos-pagos';
import { pixVencidos } from './pix-vencidos';

/** Cards and PIX in the app: the back end stands between it and the acquirers. */
export function pagamentoOnline(business: Business): void {
  const { adquirente, api, duties } = business;
  credenciais(business);
  cartoes(business);
  pagar(business);
  pedidosPagos(business);
  pixVencidos(business);

  // Whoever decides that a payment is given back only has to say so in its document.
  duties.follow<PagamentoGuardado>('pagamentos', ({ before, after }) => {
    const devolve = after?.status === StatusPagamento.estornado && before?.status !== StatusPagamento.estornado;
    if (devolve && after.cobranca) adquirente.estornar(after.cobranca);
  });

  api.get('/ip', (c) => c.json({ ip: (c.env as Bindings).address }));
}
