/** Fiscal codes with which a product is sold. Without its own, a product follows those of its category. */
export interface NotaFiscalProduto {
  emiteNf?: boolean | null;
  codigoNcm?: string | null;
  cfop?: string | null;
  icmsOrigem?: string | null;
  icmsSituacaoTributaria?: string | null;
  modalidadeBaseCalculo?: string | null;
  codigoCest?: string | null;
  aliquota?: number | null;
}
