/** A printer (`impressoras`), registered by the desktop print program. */
export interface Impressora {
  id: string;
  nome: string;
  /** How the print program says it is doing. */
  status?: string | null;
  /** Prints for the kitchen. */
  simples?: boolean | null;
}

/** With these words the print program says that a printer works. */
const FUNCIONANDO = ['online', 'disponível', 'imprimindo'];

export function estaFuncionando({ status }: Pick<Impressora, 'status'>): boolean {
  return FUNCIONANDO.includes(status ?? '');
}

/** How far the desktop print program has got with a ticket. It knows further steps of its own. */
export const StatusImpressao = {
  criada: '0',
  enviada: '1',
  impressa: '3',
  falhou: '4',
  /** Waits for the program as if it had just been written. */
  espera: '5',
} as const;

export function esperaPeloPrograma(status: string): boolean {
  return status === StatusImpressao.criada || status === StatusImpressao.espera;
}

/** What is printed, where it is not simply an order. */
export const TipoImpressao = {
  pedido: 'Pedido',
  nfce: 'NFC-e',
  fecharCaixa: 'Fechamento do Caixa',
  resumoCaixa: 'Resumo do Caixa',
} as const;
export type TipoImpressao = (typeof TipoImpressao)[keyof typeof TipoImpressao];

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
  /** An order or a fiscal receipt has both members, one of them null. */
  pedido?: string | null;
  notaFiscal?: string | null;
  /** The whole order, and not only what the kitchen has not seen yet. */
  completo?: boolean;
  tipo?: TipoImpressao;
  caixaId?: string;
  teste?: true;
}

/** What is said of a ticket before it is written. */
export type NovaImpressao = Omit<Impressao, 'id' | 'status' | 'uid' | 'sessao'>;
