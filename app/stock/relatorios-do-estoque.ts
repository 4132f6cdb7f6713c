import type { UnidadeMedida } from './insumo';

/** The reports of the stock, as it answers them: quantities in the unit of the stock item, amounts in reais. */

interface InsumoNoRelatorio {
  codigo: string;
  nome: string;
}

export interface RelatorioGiroEstoque extends InsumoNoRelatorio {
  unidadeMedida: UnidadeMedida;
  totalVendas: number;
  volumeMedioEstoque: number;
  /** How often the average stock was sold. */
  giroEstoque: number;
}

export type Curva = 'Vendas' | 'Custos';

export interface RelatorioCurvaAbc {
  valorTotal: number;
  /** The one with the largest share first. */
  produtos: ProdutoCurvaAbc[];
}

export interface ProdutoCurvaAbc extends InsumoNoRelatorio {
  quantidade: number;
  unidadeMedida: UnidadeMedida;
  precoUnitarioMedio: number;
  total: number;
  /** Its share of everything, and that of all down to this one. */
  percentualValorTotal: number;
  percentualAcumulado: number;
  curva: 'A' | 'B' | 'C';
}

export interface RelatorioCmv {
  totalInsumoConsumidos: number;
  faturamento: number;
  /** The cost in percent of the revenue; 0 when either is missing. */
  cmv: number;
  insumos: InsumoCmv[];
}

export interface InsumoCmv extends InsumoNoRelatorio {
  estoqueInicial: number;
  quantidadeCompras: number;
  quantidadeConsumida: number;
  estoqueFinal: number;
  consumoTotal: number;
}
