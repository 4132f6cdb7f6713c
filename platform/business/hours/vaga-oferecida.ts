import type { Local } from '../../../app/core/business-document/local';
import { diaDaSemana, somarDias } from '../../../app/core/time/calendario';
import { diaEm, momentoDe } from '../../../app/core/time/fuso';
import { horariosDaData } from '../../../app/hours/agendar-outro-dia';
import type { DiaFuncionamento, HorarioVenda } from '../../../app/hours/dia-funcionamento';
import { TipoPedido, type VagaDoPedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import { storedTime, type Stored } from '../frame/plain-values';
import { Lugares } from './lugares';
import { proximoTermino } from './periodo';
import { recebePedidos, type Turno } from './turno';
import { vagaDoTurno } from './vaga-do-turno';
import type { Vaga } from './vagas';

interface Escolhida {
  id?: string;
  inicio: Date;
  /** The order that it is for, which may have booked it already. */
  pedido?: string;
}

/** A chosen slot, if the business offers it now: one of the running shift, which have an id, or of another day. */
export function vagaOferecida(
  business: Pick<Business, 'clock' | 'documents' | 'memory'>,
  {
    id: local,
    agendarCaixaFechado,
    timezone,
  }: Pick<Stored<Local>, 'agendarCaixaFechado' | 'timezone'> & { id: string },
  turno: Turno | undefined,
  tipo: TipoPedido,
  { id, inicio, pedido }: Escolhida,
): Stored<VagaDoPedido> | undefined {
  const { clock, documents } = business;
  const agora = clock.now();
  if (recebePedidos(turno)) {
    const vaga = vagaDoTurno(documents, local, turno, { id, inicio });
    if (vaga) return vaga.agendamento && vaga.termino >= fimDaPausa(turno, tipo, agora) ? copiar(vaga) : undefined;
  }
  if (!agendarCaixaFechado || inicio <= agora) return undefined;
  const hoje = diaEm(inicio, timezone);
  // A period of the day before may run past midnight.
  const modelo = [hoje, somarDias(hoje, -1)]
    .flatMap((data) => {
      const where = { numeroDaSemana: diaDaSemana(data) };
      const [dia] = documents.find<DiaFuncionamento>(`locais/${local}/dias_funcionamento`, { where });
      return dia ? horariosDaData(dia, data, agora, tipo, timezone) : [];
    })
    .find((vaga) => momentoDe(vaga.data, vaga.inicio, timezone).getTime() === inicio.getTime());
  // A draft that is being paid for holds its place, too.
  const marcados = new Lugares(business).marcados(`locais/${local}/pedidos/${pedido}`, tipo, inicio);
  if (!modelo || marcados >= lugaresDe(modelo, tipo)) return undefined;
  const termino = proximoTermino(modelo.termino, inicio, timezone);
  return { inicio: storedTime(inicio), termino: storedTime(termino), agendamento: true };
}

function lugaresDe({ maximo }: HorarioVenda, tipo: TipoPedido): number {
  return tipo === TipoPedido.entregar ? maximo.entregar : maximo.retirar;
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
