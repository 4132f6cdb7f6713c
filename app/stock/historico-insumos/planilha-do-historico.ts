/*
 * Turns movements into the single sheet of the Excel export. It has its own columns, more than the
 * page shows, such as the quantities before and after, the order and the reason.
 */
import type { Folhas } from '../../core/export/planilha';
import { tabela, type Coluna } from '../../core/export/tabela';
import { ROTULO_DA_OPERACAO, ROTULO_DO_TIPO, type HistoricoInsumo } from '../movimentacao';
import { tipoDaQuantidade } from '../quantidade-estoque';

/**
 * A cost price of 0 becomes null through `||`, so the cell stays empty instead of showing a price
 * of zero. Both dates are turned into `Date` objects, not text.
 */
const COLUNAS: Coluna<HistoricoInsumo>[] = [
  { titulo: 'Isumo', valor: ({ insumo }) => insumo?.nome },
  { titulo: 'Código do Insumo', valor: ({ insumo }) => insumo?.codigo },
  { titulo: 'Operação', valor: ({ operacao }) => ROTULO_DA_OPERACAO[operacao] },
  { titulo: 'Tipo', valor: ({ tipo }) => ROTULO_DO_TIPO[tipo] },
  { titulo: 'Data', valor: ({ data }) => new Date(data) },
  { titulo: 'Unidade de Medida', valor: ({ unidadeMedida }) => unidadeMedida },
  { titulo: 'Quantidade', valor: ({ quantidade }) => quantidade, tipo: tipoDaQuantidade },
  { titulo: 'Quantidade Anterior', valor: ({ quantidadeAnterior }) => quantidadeAnterior, tipo: tipoDaQuantidade },
  { titulo: 'Quantidade Final', valor: ({ quantidadeFinal }) => quantidadeFinal, tipo: tipoDaQuantidade },
  { titulo: 'Preço Custo', valor: ({ precoCusto }) => precoCusto || null, tipo: 'dinheiro' },
  { titulo: 'Pedido ID', valor: ({ pedidoId }) => pedidoId },
  { titulo: 'Motivo da Correção', valor: ({ motivoCorrecao }) => motivoCorrecao },
  { titulo: 'Data Cadastro', valor: ({ dataCadastro }) => new Date(dataCadastro) },
];

/**
 * An empty list still gives the sheet, with a table that has no rows.
 */
export function planilhaDoHistorico(movimentos: HistoricoInsumo[]): Folhas {
  return { 'Históricos de Insumos': tabela(movimentos, COLUNAS) };
}
