/*
 * Lists the totals of a cash register under their labels, in a fixed order, and writes its opening
 * time as text. Other code can show the same summary without knowing the names of the fields.
 */
import { textoDaCelula } from '../core/export/texto-da-celula';
import type { CaixaFinanceiro } from './caixa-financeiro';

/**
 * The order of the keys is the order of the lines. `satisfies` makes a misspelt field fail to
 * compile.
 */
const LINHAS = {
  'Saldo inicial (Somente dinheiro)': 'saldoInicial',
  Dinheiro: 'recebimentosDinheiro',
  Pix: 'recebimentosPix',
  Maquininha: 'recebimentosMaquininha',
  'Pagamamento online': 'recebimentosOnline',
  'Venda a Prazo': 'recebimentosPrazo',
  'Não informado': 'recebimentosOutro',
  'Outras entradas': 'totalEntrada',
  Sangria: 'totalSangria',
  Saídas: 'totalSaida',
  'Saldo final': 'saldoFinal',
} as const satisfies Record<string, keyof CaixaFinanceiro>;

type Totais = Partial<Pick<CaixaFinanceiro, (typeof LINHAS)[keyof typeof LINHAS]>>;

/** The totals of a register as they are read, on a screen and on paper. */
export function resumoDoCaixa(caixa: Totais): { nome: string; valor: number }[] {
  // A total that the register does not hold yet counts as 0, so no line is left out.
  return Object.entries(LINHAS).map(([nome, campo]) => ({ nome, valor: caixa[campo] ?? 0 }));
}

/** "31/03/2026 18:02" */
export function aberturaDoCaixa({ dataHora }: Pick<CaixaFinanceiro, 'dataHora'>): string {
  return textoDaCelula(dataHora && { tipo: 'dataHora', valor: dataHora.toDate() });
}
