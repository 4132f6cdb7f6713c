import type { Bindings } from '../../web/caller';
import type { Business } from '../business';
import { cartoes } from './cartoes';
import { cobrancasAbertas } from './cobrancas-abertas';
import { credenciais } from './credenciais';
import { devolucoes } from './devolucoes';
import { pagar } from './pagar';
import { pedidosPagos } from './pedidos-pagos';

/** Cards and PIX in the app: the back end stands between it and the acquirers. */
export function pagamentoOnline(business: Business): void {
  credenciais(business);
  cartoes(business);
  pagar(business);
  pedidosPagos(business);
  cobrancasAbertas(business);
  devolucoes(business);

  business.api.get('/ip', (c) => c.json({ ip: (c.env as Bindings).address }));
}
