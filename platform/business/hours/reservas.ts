import { Recusa } from '../../../app/core/recusa';
import type { Business } from '../business';
import { Lugares, type PedidoAgendado } from './lugares';

export const LOTADO = 'O horário escolhido não tem mais vagas. Escolha outro.';

/** An order takes a place in its slot of the current shift, however often it is saved, until it is called off. */
export function reservas(business: Business): void {
  const { duties } = business;
  const lugares = new Lugares(business);

  duties.refuse<PedidoAgendado & { pago?: boolean }>('pedidos', ({ before, after, byClient, path }) => {
    // What was paid in the app was let in before it was charged.
    if (after && byClient && !before?.pago && lugares.falta(path, after)) throw new Recusa(LOTADO);
  });
  duties.follow<PedidoAgendado>('pedidos', ({ after, path }) => lugares.acompanhar(path, after));
}
