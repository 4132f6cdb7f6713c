/*
 * Turns away a customer's write to an order when `ConferirPreco` gives a reason against its price,
 * which becomes the message of the `Recusa`. Deletions, and whatever the business's own team
 * writes, are not priced.
 */
import { Recusa } from '../../../app/core/recusa';
import { StatusPedido, type Pedido } from '../../../app/orders/pedido';
import type { Business } from '../business';
import { ConferirPreco } from './conferir-preco';
import { VersoesRecentes } from './versoes-recentes';

/**
 * Orders in these states are not priced. Coming from one of them, an order also has no accepted
 * predecessor, so a cancelled one that is placed again is checked afresh.
 */
const LIVRES: (string | null)[] = [StatusPedido.emCadastro, StatusPedido.cancelado];

/** No customer names his own price: an order that is plainly too cheap does not reach the business. */
export function preco(business: Business): void {
  const { duties, equipe } = business;
  const versoes = new VersoesRecentes(business);
  versoes.lembrar();
  const conferir = new ConferirPreco(business, versoes);

  duties.refuse<Pedido>('pedidos', ({ before, after, byClient, id, local, uid }) => {
    if (!after || !byClient || LIVRES.includes(after.status) || equipe.membro(local, uid)) return;
    const aceito = before && !LIVRES.includes(before.status) ? before : undefined;
    const recusa = conferir.recusar(local, { ...after, id }, aceito);
    if (recusa) throw new Recusa(recusa);
  });
}
