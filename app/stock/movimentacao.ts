import type { UnidadeMedida } from './insumo';
import type { ItensDaNota } from './nota-de-compra';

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
  /** Another server's stock has none. */
  id?: string;
  /** As it was called then. Another stock may have forgotten it with the stock item. */
  insumo?: { nome: string; codigo: string } | null;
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

/** What the staff says of a movement. */
export interface NovaMovimentacao {
  insumoId: string;
  /** By the clock of the business: "2024-03-10T18:30". */
  data: string;
  operacao: OperacaoMovimentacao;
  tipo: TipoMovimentacao;
  quantidade: number;
  precoCusto: number | null;
  motivoCorrecao: MotivoCorrecao | null;
  observacao: string | null;
  urlNotaFiscal: string | null;
}

/** Of several stock items at once. Where they were counted, the stock finds out itself what came in or went out. */
export type AlteracaoEmLote = Pick<NovaMovimentacao, 'data' | 'urlNotaFiscal'> & {
  operacao: OperacaoMovimentacao | null;
  tipo: TipoMovimentacao | null;
  motivoCorrecao: MotivoCorrecao | null;
  alteracoes: AlteracaoLote[];
  notaFiscal?: ItensDaNota;
};

/** Either what is moved, or what was counted. */
export type AlteracaoLote = Pick<NovaMovimentacao, 'insumoId' | 'precoCusto' | 'observacao'> & {
  quantidade: number | null;
  quantidadeFinal: number | null;
};

export const ROTULO_DA_OPERACAO = { Entrada: 'Entrada', Saida: 'Saída' } satisfies Record<OperacaoMovimentacao, string>;

export const ROTULO_DO_TIPO: Record<TipoMovimentacao, string> = {
  Compra: 'Compra',
  Correcao: 'Correção',
  Devolucao: 'Devolução',
  Venda: 'Venda',
  Pedido: 'Pedido',
  CadastroInsumo: 'Cadastro do Insumo',
};

export const ROTULO_DO_MOTIVO: Record<MotivoCorrecao, string> = {
  ContagemEstoque: 'Contagem de Estoque',
  PerdaEstoque: 'Perda de Estoque',
};

/** What the staff may record as such an operation. */
export function tiposDe(operacao: OperacaoMovimentacao | null): TipoMovimentacao[] {
  if (operacao === OperacaoMovimentacao.ENTRADA) return [TipoMovimentacao.COMPRA, TipoMovimentacao.CORRECAO];
  if (!operacao) return [TipoMovimentacao.CORRECAO];
  return [TipoMovimentacao.CORRECAO, TipoMovimentacao.DEVOLUCAO, TipoMovimentacao.VENDA];
}

/** Nothing comes in by a loss. */
export function motivosDe(operacao: OperacaoMovimentacao | null): MotivoCorrecao[] {
  const { CONTAGEM_ESTOQUE, PERDA_ESTOQUE } = MotivoCorrecao;
  return operacao === OperacaoMovimentacao.SAIDA ? [CONTAGEM_ESTOQUE, PERDA_ESTOQUE] : [CONTAGEM_ESTOQUE];
}
