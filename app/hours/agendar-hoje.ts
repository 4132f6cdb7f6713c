import { TipoPedido } from '../orders/record/pedido';
import { estaPausado, type Horario } from './horario';
import type { HorarioAgendamento } from './horario-agendamento';

/** Whether something that takes so many deliveries and pickups has room for an order of this type. */
export function temVaga(tipo: TipoPedido, entregas: number, retiradas: number): boolean {
  if (tipo === TipoPedido.entregar) return entregas > 0;
  if (tipo === TipoPedido.levar) return retiradas > 0;
  return tipo === TipoPedido.indefinido;
}

/**
 * The slots for an order of this type that have not ended before `aPartirDe`; `todos` adds those that are off. An order
 * that is being changed can keep its place in the slot with the id `ocupado`.
 */
export function horariosLivres(
  horarios: HorarioAgendamento[],
  aPartirDe: number,
  tipo: TipoPedido,
  todos: boolean,
  ocupado?: string,
): HorarioAgendamento[] {
  return horarios.filter(
    ({ id, maximo, agendamento, inicio, termino }) =>
      (temVaga(tipo, maximo.entregas, maximo.retiradas) || (id && id === ocupado)) &&
      (agendamento || todos) &&
      Math.max(inicio.toMillis(), termino.toMillis()) >= aPartirDe,
  );
}

/** While a service is paused, its orders can only be scheduled for after the pause: then the result is later. */
export function depoisDaPausa(horario: Horario, tipo: TipoPedido, aPartirDe: number): number {
  const { entregas, retiradas } = horario.pausa ?? {};
  const pausado = (tipo === TipoPedido.entregar && entregas) || (tipo === TipoPedido.levar && retiradas);
  if (!estaPausado(horario) || !pausado) return aPartirDe;
  if (horario.fimPausa) return Math.max(aPartirDe, horario.fimPausa.toMillis());
  // Without an end, the pause lasts for the whole shift.
  return horario.termino?.toMillis() ?? Infinity;
}
