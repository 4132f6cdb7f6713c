import { diaDaSemana, diasEntre, somarDias } from '../core/time/calendario';
import { diaEm } from '../core/time/fuso';
import type { TipoPedido } from '../orders/record/pedido';
import { temVaga } from './agendar-hoje';
import type { DiaFuncionamento, HorarioDia, HorarioVenda } from './dia-funcionamento';
import { minutosDe, minutosEm } from './hora';

export interface VagaDeOutroDia extends HorarioVenda {
  /** The day on which it begins: past midnight, the one after that of its period. */
  data: string;
}

/** The slots that can be booked now for an order of this type on a date, "2030-03-01", which falls on `dia`. */
export function horariosDaData(
  dia: DiaFuncionamento,
  data: string,
  agora: Date,
  tipo: TipoPedido,
  fuso?: string | null,
): VagaDeOutroDia[] {
  const hoje = diaEm(agora, fuso);
  const antecedencia = diasEntre(hoje, data);
  if (!dia.aberto || antecedencia < 0) return [];
  const jaComecou = ({ inicio }: HorarioDia) =>
    dia.numeroDaSemana === diaDaSemana(hoje) && minutosDe(inicio) <= minutosEm(agora, fuso);
  return dia.horariosDia
    .filter((periodo) => periodo.aberto && periodo.agendamento && aceitaAntes(periodo, antecedencia))
    .filter((periodo) => !jaComecou(periodo))
    .flatMap((periodo) => (periodo.vendas ?? []).map((vaga) => ({ ...vaga, data: diaDaVaga(vaga, periodo, data) })))
    .filter(({ agendamento, maximo }) => {
      return agendamento !== false && temVaga(tipo, maximo?.entregar ?? 0, maximo?.retirar ?? 0);
    });
}

/** The days, "2030-03-01", for which an order of this type can be placed now. */
export function diasParaAgendar(semana: DiaFuncionamento[], agora: Date, tipo: TipoPedido): string[] {
  const periodos = semana.flatMap(({ horariosDia }) => horariosDia);
  const antecedencia = Math.max(0, ...periodos.map(({ qtDiasAgendarPedido }) => Number(qtDiasAgendarPedido)));
  return Array.from({ length: antecedencia + 1 }, (_, dias) => somarDias(diaEm(agora), dias)).filter((data) => {
    const dia = semana.find(({ numeroDaSemana }) => numeroDaSemana === diaDaSemana(data));
    return dia && horariosDaData(dia, data, agora, tipo).length > 0;
  });
}

function diaDaVaga(vaga: HorarioVenda, periodo: HorarioDia, data: string): string {
  return minutosDe(vaga.inicio) < minutosDe(periodo.inicio) ? somarDias(data, 1) : data;
}

/** Whether the period takes orders that many days before. */
function aceitaAntes({ agendaOutroCaixa, qtDiasAgendarPedido }: HorarioDia, dias: number): boolean {
  return agendaOutroCaixa && Number(qtDiasAgendarPedido) > 0 && Number(qtDiasAgendarPedido) >= dias;
}
