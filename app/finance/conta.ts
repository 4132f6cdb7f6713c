import type { Despesa } from './despesa';

/** What has to be paid, an expense, or what is to come in, a revenue: the members that both have. */
export type Conta = Pick<
  Despesa,
  'id' | 'descricao' | 'valor' | 'formaPagamento' | 'status' | 'dataCompetencia' | 'dataVencimento' | 'dataPagamento'
>;

/** That the money has moved: so much, on that day. */
export type Pagamento = Pick<Conta, 'id' | 'valor' | 'dataPagamento'>;
