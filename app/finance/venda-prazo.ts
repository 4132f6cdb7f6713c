import type { Timestamp } from 'firebase/firestore';

export const SituacaoClientePrazo = { regular: 'Regular', inadimplente: 'Inadimplente' } as const;
export type SituacaoClientePrazo = (typeof SituacaoClientePrazo)[keyof typeof SituacaoClientePrazo];

export const StatusVendaPrazo = { pendente: 'Pendente', vencido: 'Vencido', pago: 'Pago' } as const;
export type StatusVendaPrazo = (typeof StatusVendaPrazo)[keyof typeof StatusVendaPrazo];

/** Somebody who buys on credit (`clientes_prazo`). The id is that of the customer's user document. */
export interface ClientePrazo {
  id: string;
  nome: string | null;
  celular?: string | null;
  /** What he owes, in reais. */
  valorPendenteTotal?: number;
  situacao?: SituacaoClientePrazo;
  /** Day of the month on which he pays, where the business does not charge each order by itself. */
  diaFaturamento?: number | string | null;
}

/** An order that is paid later (`vendas_prazo`, below its customer). Only the back end writes it. */
export interface VendaPrazo {
  id: string;
  pedidoId: string;
  /** In reais. */
  valorPedido: number;
  /** Who had allowed the customer to buy on credit, if somebody did. */
  quemLiberouPrazo?: string | null;
  /** Who of the staff has sold it so: the customer may never have been there. */
  quemVendeu?: string[];
  dataRegistro: Timestamp;
  dataVencimento?: Timestamp | null;
  /** When the bill that it stands on is closed. */
  dataFechamento?: Timestamp | null;
  /** On older sales: days that the due date does not hold yet. */
  qntDiasCobrarPedido?: number | string | null;
  status: StatusVendaPrazo;
  /** It is settled, and since when. */
  faturado?: boolean;
  faturamento?: Timestamp | null;
  /** Who of the staff says that the customer has paid it. */
  quemRecebeu?: string[] | null;
}

export function estaFaturada({ status, faturado }: Pick<VendaPrazo, 'status' | 'faturado'>): boolean {
  return status === StatusVendaPrazo.pago || Boolean(faturado);
}
