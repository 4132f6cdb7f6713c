import type { Timestamp } from 'firebase/firestore';
import type { CategoriaDespesa } from './categoria-despesa';
import type { Fornecedor } from './fornecedor';

/** Where an expense or a revenue stands. */
export const StatusFinanceiro = {
  pendente: 'PENDENTE',
  pago: 'PAGO',
  vencido: 'VENCIDO',
  cancelado: 'CANCELADO',
} as const;
export type StatusFinanceiro = (typeof StatusFinanceiro)[keyof typeof StatusFinanceiro];

/** How an expense or a revenue is paid, in the order of every list of choices. */
export const FormaPagamentoFinanceiro = {
  dinheiro: 'Dinheiro',
  debito: 'Cartão de Débito',
  credito: 'Cartão de Crédito',
  alimentacao: 'Alimentação',
  refeicao: 'Refeição',
  pix: 'Pix',
  transf: 'Transferência',
  debitoAuto: 'Débito Automático',
  cheque: 'Cheque',
  ifood: 'iFood',
  outroMarketplace: 'Marketplace',
  online: 'Pagamento online',
  outros: 'Outros',
} as const;

/** What the business has to pay or has paid (`despesas`). */
export interface Despesa {
  id: string;
  descricao: string;
  /** In reais. */
  valor: number;
  /** As they were when they were chosen. */
  fornecedor?: Fornecedor | null;
  categoria: CategoriaDespesa | null;
  /** The cash register stores the label of `FormaPagamentoFinanceiro`, the editor of expenses its name. */
  formaPagamento: string | null;
  status: StatusFinanceiro;
  /** The period that it belongs to, when it is due, and when it was paid. */
  dataCompetencia: Timestamp | null;
  dataVencimento: Timestamp | null;
  dataPagamento: Timestamp | null;
  /** One of several that repeat. */
  recorrente?: boolean;
}
