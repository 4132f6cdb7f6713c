/*
 * Settles when an order is to be made, or throws a `Recusa` with the text for the customer. The
 * order of the checks matters: opening hours come first, then a scheduled order gets its slot and
 * returns, so that only immediate orders reach the duty to schedule and the pause.
 */
import { Recusa } from '../../../app/core/recusa';
import { recebePedidos } from '../../../app/hours/horario';
import { TipoPedido, type VagaDoPedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import type { Stored } from '../frame/plain-values';
import { vagaOferecida } from '../hours/vaga-oferecida';
import type { Desejo } from './desejo';
import type { Catalogo } from './versoes-recentes';

/** The slot for which the business takes the order, null where it is made at once; refuses one that it does not take now. */
export function horarioDoPedido(
  business: Pick<Business, 'clock' | 'documents' | 'memory'>,
  catalogo: Catalogo,
  pedido: string,
  { tipo = TipoPedido.levar, agendado, agendamento }: Pick<Desejo, 'tipo' | 'agendado' | 'agendamento'>,
): Stored<VagaDoPedido> | null {
  const turno = catalogo.turno();
  const local = catalogo.empresa();
  // While closed, an order passes only if it is scheduled and the business has
  // `agendarCaixaFechado` set.
  if (!recebePedidos(turno) && !(agendado && local?.agendarCaixaFechado)) {
    throw new Recusa('Estamos fechados. Infelizmente o seu pedido não pode ser concluído.');
  }
  if (agendado) {
    if (!agendamento) throw new Recusa('Escolha um horário para o seu pedido.');
    const vaga = vagaOferecida(business, { ...local!, id: catalogo.local }, turno, tipo, { ...agendamento, pedido });
    if (!vaga) throw new Recusa('O horário escolhido não está mais disponível. Escolha outro.');
    return vaga;
  }
  if (local?.agendarObrigatorio) throw new Recusa('Agende um horário para o seu pedido.');
  // Without a pause under way both flags are undefined, and the order is taken at once.
  const { entregas, retiradas } = (turno?.pausado && turno.pausa) || {};
  // Every type but `entregar` goes by `retiradas`: when only `entregas` is set, `levar` still gets
  // null while `entregar` is refused.
  if (!(tipo === TipoPedido.entregar ? entregas : retiradas)) return null;
  throw new Recusa('Voltamos em breve. Agende o seu pedido ou tente novamente mais tarde.');
}
