import type { TipoPedido } from '../orders/pedido';
import { temVaga } from './agendar-hoje';
import type { DiaFuncionamento, HorarioDia, HorarioVenda } from './dia-funcionamento';
import { diaDaSemana, minutosDaData, minutosDe } from './hora';

/** The slots that can be booked today for an order of this type on a later date, which falls on `dia`. */
export function horariosDaData(dia: DiaFuncionamento, data: Date, agora: Date, tipo: TipoPedido): HorarioVenda[] {
  const antecedencia = diasEntre(agora, data);
  const jaComecou = ({ inicio }: HorarioDia) =>
    dia.numeroDaSemana === diaDaSemana(agora) && minutosDe(inicio) <= minutosDaData(agora);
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

function diasEntre(de: Date, ate: Date): number {
  const dia = (data: Date) => Date.UTC(data.getFullYear(), data.getMonth(), data.getDate());
  return (dia(ate) - dia(de)) / (24 * 60 * 60 * 1000);
}
