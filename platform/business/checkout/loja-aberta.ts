import type { Local } from '../../../app/core/business-document/local';
import { Recusa } from '../../../app/core/recusa';
import { TipoPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import type { Stored } from '../frame/plain-values';
import { recebePedidos } from '../hours/turno';
import type { Catalogo } from './versoes-recentes';

/** Refuses an order that the business does not take now: neither at once nor for the slot that was chosen. */
export function exigirLojaAberta(
  { clock }: Pick<Business, 'clock'>,
  catalogo: Catalogo,
  local: string,
  { tipo, agendado, agendamento }: Stored<Pick<Pedido, 'tipo' | 'agendado' | 'agendamento'>>,
): void {
  const turno = catalogo.turno(local);
  const { agendarObrigatorio, agendarCaixaFechado } = catalogo.de<Local>(`locais/${local}`)[0] ?? {};
  if (agendado) {
    const futuro = agendamento?.inicio instanceof Date && agendamento.termino > clock.now();
    if (!futuro) throw new Recusa('Escolha um horário para o seu pedido.');
    // Only the slots of the running shift have an id.
    if (recebePedidos(turno) || (agendarCaixaFechado && !agendamento.id)) return;
  } else if (recebePedidos(turno)) {
    if (agendarObrigatorio) throw new Recusa('Agende um horário para o seu pedido.');
    const { entregas, retiradas } = (turno.pausado && turno.pausa) || {};
    if (!(tipo === TipoPedido.entregar ? entregas : retiradas)) return;
    throw new Recusa('Voltamos em breve. Agende o seu pedido ou tente novamente mais tarde.');
  }
  throw new Recusa('Estamos fechados. Infelizmente o seu pedido não pode ser concluído.');
}
