/** How the business keeps its stock. */
export interface ConfiguracaoEstoque {
  ativado: boolean;
  /** What has run out goes off the menu by itself. */
  desativarProdutos?: boolean;
  desativarItens?: boolean;
  /** More may be sold than there is, or than can be made of what there is. */
  permitirVendaAcimaQuantidadeEstoque: boolean;
  permitirVendaAcimaQuantidadeFabricacao: boolean;
  /** More may be taken out than there is. */
  aceitarEstoqueNegativo?: boolean;
  /** The staff's list of products shows how many can be made. */
  exibirQuantidadeFabricacao?: boolean;
}
