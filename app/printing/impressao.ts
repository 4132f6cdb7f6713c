/** A printer (`impressoras`), registered by the desktop print program. */
export interface Impressora {
  id: string;
  nome: string;
  /** How the print program says it is doing. */
  status?: string | null;
  /** Prints for the kitchen. */
  simples?: boolean | null;
}

/** How far the desktop print program has got with a ticket. */
export const StatusImpressao = {
  criada: '0',
  enviada: '1',
  impressa: '3',
  falhou: '4',
} as const;

/** A ticket to be printed (`impressoes`). The print program lays it out from what the ids name. */
export interface Impressao {
  id: string;
  /** One of `StatusImpressao`, or another step of the print program's own. */
  status: string;
  /** Id of the printer. */
  impressora: string;
  /** Size of the letters, 1 being the usual one. */
  fonte: number;
  uid: string | null;
  /** The run of the app that asked for it. */
  sessao: string;
  pedido: string | null;
  notaFiscal: string | null;
  completo: boolean;
}
