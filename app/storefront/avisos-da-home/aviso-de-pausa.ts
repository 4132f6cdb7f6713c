/*
 * Chooses the notice by what customers can still do, from scheduling only to one remaining way of
 * ordering.
 */
import type { Horario } from '../../hours/horario';

/**
 * Starts with a space because it is appended to a finished sentence.
 */
const AGENDE = ' Você também pode agendar o seu pedido!';

/** What a pause means for customers. `retira` tells whether the business offers pickup at all. */
export function avisoDaPausa({ pausa, agendamento }: Pick<Horario, 'pausa' | 'agendamento'>, retira: boolean): string {
  const { entregas = false, retiradas = false } = pausa ?? {};
  const agende = agendamento ? AGENDE : '';
  if (entregas && (retiradas || !retira)) {
    return agendamento
      ? 'No momento estamos recebendo apenas pedidos agendados. Agende seu pedido!'
      : 'No momento não estamos recebendo pedidos.';
  }
  if (entregas) return `No momento estamos recebendo pedidos apenas para retirada no local.${agende}`;
  // Where no pickup is offered, pausing it changes nothing for customers and the result is empty.
  if (retiradas && retira) return `No momento estamos recebendo pedidos apenas para entrega.${agende}`;
  return '';
}
