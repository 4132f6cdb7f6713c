/*
 * Fills a partial or null printing configuration up to a complete one.
 */
import type { ImpressoraConfig } from '../../core/business-document/impressora-config';

/** The settings as the screen shows them, with what stored ones lack. */
export function configExibida(config: Partial<ImpressoraConfig> | null): Required<ImpressoraConfig> {
  // With ?? a stored false or 0 survives, while || replaces 0 as well: qntImpressoes 0 becomes 1,
  // but layoutProduto 0 stays 0.
  return {
    on: Boolean(config?.on),
    imprimeAuto: Boolean(config?.imprimeAuto),
    imprimeIngredientes: config?.imprimeIngredientes ?? false,
    imprimeDetalhes: config?.imprimeDetalhes ?? false,
    imprimeTaxaGratis: config?.imprimeTaxaGratis ?? true,
    qntImpressoes: config?.qntImpressoes || 1,
    nomeProdutoNegrito: config?.nomeProdutoNegrito ?? false,
    trocoNegrito: config?.trocoNegrito ?? false,
    exibeNumeroItensPorQntProduto: config?.exibeNumeroItensPorQntProduto ?? false,
    tamanhoFonte: config?.tamanhoFonte || 10,
    layoutProduto: config?.layoutProduto ?? 3,
  };
}
