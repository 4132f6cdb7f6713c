/** What one unit of a product is made of. */
export interface FichaTecnica {
  /** In reais, as all amounts here. */
  valorTotalInsumos: number;
  /** As the stock writes it for people. */
  dataUltimaAtualizacao: string;
  insumos: InsumoDaFicha[];
}

interface InsumoDaFicha {
  nomeInsumo: string;
  unidadeMedida: 'Unidade' | 'Quilograma' | 'Litro';
  quantidade: number;
  /** Of one unit, and of the quantity. */
  precoCusto: number;
  valorFinal: number;
}
