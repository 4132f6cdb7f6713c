import type { UnidadeMedida } from './insumo';

export const OperacaoMovimentacao = { ENTRADA: 'Entrada', SAIDA: 'Saida' } as const;
export type OperacaoMovimentacao = (typeof OperacaoMovimentacao)[keyof typeof OperacaoMovimentacao];

/** The last two come from the stock itself. */
export const TipoMovimentacao = {
  COMPRA: 'Compra',
  CORRECAO: 'Correcao',
  DEVOLUCAO: 'Devolucao',
  VENDA: 'Venda',
  PEDIDO: 'Pedido',
  CADASTRO_INSUMO: 'CadastroInsumo',
} as const;
export type TipoMovimentacao = (typeof TipoMovimentacao)[keyof typeof TipoMovimentacao];

export const MotivoCorrecao = { CONTAGEM_ESTOQUE: 'ContagemEstoque', PERDA_ESTOQUE: 'PerdaEstoque' } as const;
export type MotivoCorrecao = (typeof MotivoCorrecao)[keyof typeof MotivoCorrecao];

/** What came into the stock or left it. */
export interface HistoricoInsumo {
  id: string;
  /** As it was called then. */
  insumo: { nome: string; codigo: string };
  operacao: OperacaoMovimentacao;
  tipo: TipoMovimentacao;
  /** When it happened, and when it was recorded, as JSON has them. */
  data: string;
  dataCadastro: string;
  unidadeMedida: UnidadeMedida;
  quantidade: number;
  /** On hand before and after it was recorded. */
  quantidadeAnterior: number;
  quantidadeFinal: number;
  /** Of one unit, in reais. */
  precoCusto: number | null;
  motivoCorrecao: MotivoCorrecao | null;
  observacao: string | null;
  urlNotaFiscal: string | null;
  /** The order that took it. */
  pedidoId: string | null;
}
