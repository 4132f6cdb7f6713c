/*
 * Builds the printable report of one cash register: who used it, when it was opened, and a table
 * of its movements. The table has separate columns for money in and money out.
 */
import type { Relatorio } from '../core/export/pdf';
import { tabela, type Coluna } from '../core/export/tabela';
import type { CaixaFinanceiro } from './caixa-financeiro';
import { tirouDoCaixa } from './lancamento';
import type { MovimentacaoCaixa } from './movimentacoes';
import { aberturaDoCaixa } from './resumo-do-caixa';

/**
 * `tirouDoCaixa` decides the side, so each movement fills exactly one of the two money columns. A
 * withdrawal of 50 gives null under "Entrada" and 50 under "Saída"; the amount needs no sign.
 */
const COLUNAS: Coluna<MovimentacaoCaixa>[] = [
  { titulo: 'Data / Hora', valor: ({ dataHora }) => dataHora },
  { titulo: 'Descrição', valor: ({ observacao }) => observacao || 'Não informado' },
  { titulo: 'Entrada', valor: (linha) => (tirouDoCaixa(linha) ? null : linha.valor), tipo: 'dinheiro' },
  { titulo: 'Saída', valor: (linha) => (tirouDoCaixa(linha) ? linha.valor : null), tipo: 'dinheiro' },
  { titulo: 'Forma de Pagamento', valor: ({ formaPagamento }) => formaPagamento },
];

/** Everything that a register took in and gave out, to be printed or sent to an accountant. */
export function relatorioDeMovimentacoes(caixa: CaixaFinanceiro, linhas: MovimentacaoCaixa[]): Relatorio {
  return {
    titulo: 'Movimentações do Caixa',
    partes: [`Usuário: ${caixa.usuario?.nome ?? ''}`, `Abertura: ${aberturaDoCaixa(caixa)}`, tabela(linhas, COLUNAS)],
  };
}
