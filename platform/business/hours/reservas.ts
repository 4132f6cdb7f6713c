import { Recusa } from '../../../app/core/recusa';
import type { Business } from '../business';
import { Lugares, type PedidoAgendado } from './lugares';

export const LOTADO = 'O horário escolhido não tem mais vagas. Escolha outro.';

/** An order takes a place in its slot of the current shift, however often it is saved, until it is called off. */
export function reservas(business: Business): void {
  const { duties } = business;
  const lugares = new Lugares(business);

  duties.refuse<PedidoAgendado>('pedidos', ({ before, after, byClient, path }) => {
    if (after && byClient && lugares.falta(path, after, before)) throw new Recusa(LOTADO);
  });
  duties.follow<PedidoAgendado>('pedidos', ({ before, after, path }) => {
    lugares.acompanhar(path, after);
    lugares.marcar(path, before, after);
  });
}
