import type { ConfigLocal } from '../../../app/core/business-document/config-local';
import { numero } from '../../../app/core/dinheiro';
import { somarDias } from '../../../app/core/time/calendario';
import { periodoDe } from '../../../app/core/time/periodos';

type Regras = Pick<
  Partial<ConfigLocal>,
  'configPrazo' | 'qntDiasCobrarPedido' | 'diaFechamento' | 'diaFaturamentoPrazo'
>;

/** A number that was mistyped would lead beyond every calendar, and no such order could be finished. */
const MAIS_DIAS = 3650;

/**
 * Until when a sale on credit is to be paid. A business charges each order some days later, or all those of a bill
 * together: then the sale stands on the next bill that closes, which is due on the customer's day, or else on that of
 * the business.
 */
export function vencimentoDaVenda(
  dia: string,
  regras: Regras,
  diaDoCliente?: string | number | null,
): { fechamento?: string; vencimento: string } {
  const { configPrazo, qntDiasCobrarPedido, diaFechamento, diaFaturamentoPrazo } = regras;
  if (configPrazo !== 'diaFaturamento')
    return { vencimento: somarDias(dia, Math.min(numero(qntDiasCobrarPedido), MAIS_DIAS)) };
  const fechamento = proximo(numero(diaFechamento), dia);
  const diaDeCobrar = numero(diaDoCliente) || numero(diaFaturamentoPrazo);
  return { fechamento, vencimento: proximo(diaDeCobrar, somarDias(fechamento, 1)) };
}

/** The first day with that number in its month, from the given one on. */
function proximo(diaDoMes: number, aPartirDe: string): string {
  const { termino } = periodoDe('mesAtual', aPartirDe);
  const neste = noMesDe(termino, diaDoMes);
  return neste >= aPartirDe ? neste : noMesDe(periodoDe('mesAtual', somarDias(termino, 1)).termino, diaDoMes);
}

/** Of a shorter month it is the last day, which is given. */
function noMesDe(ultimo: string, diaDoMes: number): string {
  const procurado = `${ultimo.slice(0, 8)}${String(Math.min(Math.max(Math.floor(diaDoMes), 1), 31)).padStart(2, '0')}`;
  return procurado < ultimo ? procurado : ultimo;
}
