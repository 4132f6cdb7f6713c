/*
 * Keeps the running totals of a cash register and works out its balances. A way of payment is
 * first mapped to the field that collects it, then amounts in cents are added to the stored
 * register, and the balances are derived from those fields. Sums are done in whole cents and
 * divided by 100 at the end, so that fractions do not pile up.
 */
import { FormaPagamentoTipo } from '../../../app/core/business-document/local';
import { centavos } from '../../../app/core/dinheiro';
import type { CaixaFinanceiro, TotaisDoCaixa } from '../../../app/finance/caixa-financeiro';
import type { TipoLancamento } from '../../../app/finance/lancamento';
import type { Documents } from '../frame/documents';
import type { Stored } from '../frame/plain-values';

const FP = FormaPagamentoTipo;

const TOTAL_DA_FORMA: Record<string, keyof TotaisDoCaixa> = {
  [FP.dinheiro]: 'recebimentosDinheiro',
  [FP.pix]: 'recebimentosPix',
  [FP.pixOnline]: 'recebimentosPix',
  [FP.maquininha]: 'recebimentosMaquininha',
  [FP.online]: 'recebimentosOnline',
  [FP.prazo]: 'recebimentosPrazo',
};

/** What the staff enters by itself. */
export const TOTAL_DO_TIPO: Partial<Record<TipoLancamento, keyof TotaisDoCaixa>> = {
  acrescimo: 'totalEntrada',
  sangria: 'totalSangria',
  saida: 'totalSaida',
};

/**
 * Two ways of payment share the total for PIX, and the set keeps it from being listed twice.
 */
export const TOTAIS: (keyof TotaisDoCaixa)[] = [
  ...new Set(Object.values(TOTAL_DA_FORMA)),
  'recebimentosOutro',
  'totalEntrada',
  'totalSangria',
  'totalSaida',
  'saldoFinal',
  'saldoFinalDinheiro',
];

export function totalDaForma(fp: string | null | undefined): keyof TotaisDoCaixa {
  return TOTAL_DA_FORMA[fp ?? ''] ?? 'recebimentosOutro';
}

/** Adds these cents to the totals of a register. */
export function somar(documents: Documents, caminho: string, parcelas: [keyof TotaisDoCaixa, number][]): void {
  const caixa = documents.get<CaixaFinanceiro>(caminho);
  // A register that does not exist is passed over, and its amounts are added nowhere.
  if (!caixa) return;
  const totais: Partial<TotaisDoCaixa> = {};
  for (const [total, valor] of parcelas) {
    // A total that occurs twice goes on from its new value: 10.00 with 500 and 250 cents becomes
    // 15.00, then 17.50.
    totais[total] = (centavos(totais[total] ?? caixa[total]) + valor) / 100;
  }
  documents.update(caminho, totais);
}

/** What must be in the drawer, and what there is altogether. Credit has still to be paid. */
export function saldos(caixa: Stored<CaixaFinanceiro>): Pick<TotaisDoCaixa, 'saldoFinal' | 'saldoFinalDinheiro'> {
  const soma = (...valores: (number | undefined)[]) => valores.reduce((total: number, v) => total + centavos(v), 0);
  const { saldoInicial, recebimentosDinheiro, totalEntrada, totalSangria, totalSaida } = caixa;
  const { recebimentosPix, recebimentosMaquininha, recebimentosOnline, recebimentosOutro } = caixa;
  // With 100 at the start, 50 in cash and 20 taken out, the drawer holds 130. Another 30 by PIX
  // makes 160 altogether.
  const dinheiro = soma(saldoInicial, recebimentosDinheiro, totalEntrada) - soma(totalSangria, totalSaida);
  const resto = soma(recebimentosPix, recebimentosMaquininha, recebimentosOnline, recebimentosOutro);
  return { saldoFinalDinheiro: dinheiro / 100, saldoFinal: (dinheiro + resto) / 100 };
}
