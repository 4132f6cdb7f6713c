import { diaDaSemana, somarDias } from '../core/time/calendario';
import { diaEm } from '../core/time/fuso';
import { horariosDaData } from '../hours/agendar-outro-dia';
import type { DiaFuncionamento } from '../hours/dia-funcionamento';
import type { TipoPedido } from '../orders/pedido';

/**
 * The days, "2030-03-01", for which an order of this type can be placed now. The weekly schedule says how long before.
 * `hojeTambem` while the shop has yet to open today.
 */
export function diasParaAgendar(
  semana: DiaFuncionamento[],
  agora: Date,
  tipo: TipoPedido,
  hojeTambem: boolean,
): string[] {
  const antecedencia = Math.max(
    0,
    ...semana.flatMap(({ horariosDia }) => horariosDia.map(({ qtDiasAgendarPedido }) => Number(qtDiasAgendarPedido))),
  );
  return Array.from({ length: antecedencia + 1 }, (_, dias) => somarDias(diaEm(agora), dias))
    .slice(hojeTambem ? 0 : 1)
    .filter((data) => {
      const dia = semana.find(({ numeroDaSemana }) => numeroDaSemana === diaDaSemana(data));
      return dia && horariosDaData(dia, data, agora, tipo).length > 0;
    });
}
