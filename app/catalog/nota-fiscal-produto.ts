/** Fiscal codes with which a product is sold. Without its own, a product follows those of its category. */
export interface NotaFiscalProduto {
  /** It is issued on receipts. */
  emiteNf?: boolean;
  codigoNcm?: string | null;
  cfop?: string | null;
  icmsOrigem?: number | null;
  icmsSituacaoTributaria?: string | null;
  icmsBaseCalculo?: number | null;
  modalidadeBaseCalculo?: number | null;
  codigoCest?: string | null;
  /** Tax rate in percent. */
  aliquota?: number | null;
}

/** The codes of what has none yet, with the tax rate of the state. */
export function novaNotaFiscalProduto(aliquota: number | null): NotaFiscalProduto {
  return { emiteNf: true, cfop: null, icmsOrigem: null, icmsSituacaoTributaria: null, aliquota };
}
