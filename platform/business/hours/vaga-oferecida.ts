import type { Local } from '../../../app/core/business-document/local';
import { diaDaSemana, somarDias } from '../../../app/core/time/calendario';
import { diaEm, momentoDe } from '../../../app/core/time/fuso';
import { horariosDaData, type VagaDeOutroDia } from '../../../app/hours/agendar-outro-dia';
import { recebePedidos } from '../../../app/hours/horario';
import { TipoPedido, type VagaDoPedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import { storedTime, type Stored } from '../frame/plain-values';
import { Lugares } from './lugares';
import { proximoTermino } from './periodo';
import { lerSemana } from './semana';
import type { Turno } from './turno';
import { vagaDoTurno } from './vaga-do-turno';
import type { Vaga } from './vagas';

interface Loja extends Partial<Pick<Local, 'agendarCaixaFechado' | 'agendarObrigatorio' | 'timezone'>> {
  id: string;
}

interface Escolhida {
  id?: string;
  inicio: Date;
  /** The order that it is for, which may have booked it already. */
  pedido?: string;
}

/** A chosen slot, if the business offers it now: one of the running shift, which have an id, or of another day. */
export function vagaOferecida(
  business: Pick<Business, 'clock' | 'documents' | 'memory'>,
  loja: Loja,
  turno: Turno | undefined,
  tipo: TipoPedido,
  { id, inicio, pedido }: Escolhida,
): Stored<VagaDoPedido> | undefined {
  const { clock, documents } = business;
  const { agendarCaixaFechado, agendarObrigatorio, timezone } = loja;
  const agora = clock.now();
  if (recebePedidos(turno)) {
    const vaga = vagaDoTurno(documents, loja.id, turno, { id, inicio });
    if (vaga) return vaga.agendamento && vaga.termino >= fimDaPausa(turno, tipo, agora) ? copiar(vaga) : undefined;
  }
  // Where everything is scheduled, an open business also takes what no longer fits into its shift.
  const outroDia = agendarCaixaFechado || (agendarObrigatorio && recebePedidos(turno));
  if (!outroDia || inicio <= agora) return undefined;
  const hoje = diaEm(inicio, timezone);
  // A period of the day before may run past midnight.
  const modelo = [hoje, somarDias(hoje, -1)]
    .flatMap((data) => vagasDaData(business, loja, data, tipo))
    .find(({ comeco }) => comeco.getTime() === inicio.getTime());
  if (!modelo || lotada(new Lugares(business), `locais/${loja.id}/pedidos/${pedido}`, tipo, modelo)) return undefined;
  const termino = proximoTermino(modelo.termino, inicio, timezone);
  return { inicio: storedTime(inicio), termino: storedTime(termino), agendamento: true };
}

/** A slot of another day, and the moment at which it begins. */
type VagaMarcavel = VagaDeOutroDia & { comeco: Date };

/** The slots of the periods of a day, "2030-03-01", for which the business takes orders of this type now. */
export function vagasDaData(
  { clock, documents }: Pick<Business, 'clock' | 'documents'>,
  { id, timezone }: Loja,
  data: string,
  tipo: TipoPedido,
): VagaMarcavel[] {
  const dia = lerSemana(documents, id).find(({ numeroDaSemana }) => numeroDaSemana === diaDaSemana(data));
  const vagas = dia ? horariosDaData(dia, data, clock.now(), tipo, timezone) : [];
  return vagas.map((vaga) => ({ ...vaga, comeco: momentoDe(vaga.data, vaga.inicio, timezone) }));
}

/** Whether other orders have taken all of its places. A draft that is being paid for holds one, too. */
export function lotada(lugares: Lugares, pedido: string, tipo: TipoPedido, { comeco, maximo }: VagaMarcavel): boolean {
  const cabem = tipo === TipoPedido.entregar ? maximo.entregar : maximo.retirar;
  return lugares.marcados(pedido, tipo, comeco) >= cabem;
}

/** From when on the shift serves orders of this type. Without an end, a pause lasts for all of it. */
function fimDaPausa({ pausado, pausa, fimPausa, termino }: Turno, tipo: TipoPedido, agora: Date): Date {
  const parado = pausado && (tipo === TipoPedido.entregar ? pausa?.entregas : pausa?.retiradas);
  const fim = parado && (fimPausa ?? termino ?? new Date(8.64e15));
  return fim && fim > agora ? fim : agora;
}

function copiar({ id, inicio, termino, agendamento, maximo }: Vaga): Stored<VagaDoPedido> {
  return { id, inicio: storedTime(inicio), termino: storedTime(termino), agendamento, maximo };
}
