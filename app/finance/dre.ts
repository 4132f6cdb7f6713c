/** A month of the income statement, in reais. */
export interface DreMes {
  receitaBruta?: number;
  pedidos?: number;
  outrasReceitas?: number;
  impostos?: number;
  receitaOperacionalLiquida?: number;
  /** What the goods that were sold have cost. Missing while nobody knows. */
  cmv?: number;
  lucroBruto?: number;
  despesasOperacional?: number;
  lucroOperacional?: number;
  /** In percent of the net revenue. */
  margemOperacional?: number;
  despesasFinanceira?: number;
  despesasComercial?: number;
  despesasPessoal?: number;
  lucroLiquido?: number;
  /** Since January. */
  lucroLiquidoAcumulado?: number;
}
