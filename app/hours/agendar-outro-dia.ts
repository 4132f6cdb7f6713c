import { diaDaSemana, diasEntre } from '../core/time/calendario';
import { diaEm } from '../core/time/fuso';
import type { TipoPedido } from '../orders/pedido';
import { temVaga } from './agendar-hoje';
import type { DiaFuncionamento, HorarioDia, HorarioVenda } from './dia-funcionamento';
import { minutosDe, minutosEm } from './hora';

/** The slots that can be booked now for an order of this type on a date, "2030-03-01", which falls on `dia`. */
export function horariosDaData(dia: DiaFuncionamento, data: string, agora: Date, tipo: TipoPedido): HorarioVenda[] {
  const hoje = diaEm(agora);
  const antecedencia = diasEntre(hoje, data);
  const jaComecou = ({ inicio }: HorarioDia) =>
    dia.numeroDaSemana === diaDaSemana(hoje) && minutosDe(inicio) <= minutosEm(agora);
  return dia.horariosDia
    .filter((periodo) => periodo.agendamento && aceitaAntes(periodo, antecedencia) && !jaComecou(periodo))
    .flatMap(({ vendas }) => vendas ?? [])
    .filter(({ maximo }) => temVaga(tipo, maximo.entregar, maximo.retirar));
}

/** Whether a customer of the closed shop can schedule an order for some day of the coming week. */
export function aceitaAgendarNaSemana(dias: DiaFuncionamento[], hoje: number): boolean {
  return dias.some(({ numeroDaSemana, horariosDia }) => {
    const antecedencia = (numeroDaSemana - hoje + 7) % 7;
    return horariosDia.some((periodo) => antecedencia === 0 || aceitaAntes(periodo, antecedencia));
  });
}

/** Whether the period takes orders that many days before. */
function aceitaAntes({ agendaOutroCaixa, qtDiasAgendarPedido }: HorarioDia, dias: number): boolean {
  return agendaOutroCaixa && Number(qtDiasAgendarPedido) > 0 && Number(qtDiasAgendarPedido) >= dias;
}
