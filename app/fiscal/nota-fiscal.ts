/** A fiscal receipt (`notas_fiscais`), issued and kept by the back end. */
export interface NotaFiscal {
  id?: string;
  /** "autorizado", "cancelado", "erro_autorizacao", and how far it has got until then. */
  status?: string | null;
  /** Address of the printable receipt. */
  caminhoDanfe?: string | null;
  /** Under this key the tax authority knows it. */
  chaveNfe?: string | null;
}

/** What the back end says about a receipt that it was asked for. */
export interface RespostaNotaFiscal {
  msg?: string;
  notaFiscal?: NotaFiscal;
}
