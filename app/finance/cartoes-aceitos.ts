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

/** How a revenue names a kind of card: "Cartão de Crédito". */
export function formaDoCartao(tipo: TipoCartao | undefined): string | undefined {
  return Object.keys(CARTOES).find((forma) => CARTOES[forma] === tipo);
}

/** "Crédito Visa" is a "Visa" of the kind "Crédito". */
export function lerCartao(tipoCartao: string | null | undefined): { tipo: TipoCartao | undefined; bandeira: string } {
  const tipo = Object.values(TipoCartao).find((um) => tipoCartao?.startsWith(um));
  return { tipo, bandeira: (tipoCartao ?? '').slice(tipo?.length).trim() };
}

/** What the business takes of a kind of card. */
export function getBandeiras(tipo: TipoCartao | undefined, tipoCartoes: Local['tipoCartoes']): Bandeira[] {
  const bandeiras: (Bandeira | string)[] = tipoCartoes?.find((aceito) => aceito.tipo === tipo)?.bandeiras ?? [];
  // Older entries are the bare name.
  return bandeiras.map((bandeira) => (typeof bandeira === 'string' ? { nome: bandeira } : bandeira));
}
