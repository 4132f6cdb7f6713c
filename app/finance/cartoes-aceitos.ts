import { TipoCartao, type Local, type TaxaAdquirente } from '../core/business-document/local';
import { FormaPagamentoFinanceiro } from './despesa';

type Bandeira = Partial<TaxaAdquirente> & { nome: string };

const CARTOES: Record<string, TipoCartao> = {
  [FormaPagamentoFinanceiro.credito]: TipoCartao.Credito,
  [FormaPagamentoFinanceiro.debito]: TipoCartao.Debito,
  [FormaPagamentoFinanceiro.alimentacao]: TipoCartao.Alimentacao,
  [FormaPagamentoFinanceiro.refeicao]: TipoCartao.Refeicao,
};

/** The kind of card that a revenue is paid with; undefined for every other way to pay. */
export function getTipoCartao(formaPagamento: string | null | undefined): TipoCartao | undefined {
  return formaPagamento ? CARTOES[formaPagamento] : undefined;
}

/** What the business takes of a kind of card. */
export function getBandeiras(tipo: TipoCartao | undefined, tipoCartoes: Local['tipoCartoes']): Bandeira[] {
  const bandeiras: (Bandeira | string)[] = tipoCartoes?.find((aceito) => aceito.tipo === tipo)?.bandeiras ?? [];
  // Older entries are the bare name.
  return bandeiras.map((bandeira) => (typeof bandeira === 'string' ? { nome: bandeira } : bandeira));
}
