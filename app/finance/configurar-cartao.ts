import { Timestamp } from 'firebase/firestore';
import { TipoCartao, type Local, type TaxaAdquirente } from '../core/business-document/local';
import { somarDias } from '../core/time/calendario';
import { diaEm, momentoDe } from '../core/time/fuso';
import { FormaPagamentoFinanceiro } from './despesa';
import type { Receita } from './receita';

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

/** What the brand of its card decides about a revenue: the fee, and the day on which a paid one arrives. */
export function configurarCartao(
  { formaPagamento, bandeiraCartao, dataPagamento }: Partial<Receita>,
  tipoCartoes: Local['tipoCartoes'],
): Pick<Receita, 'taxa' | 'dataCredito'> {
  const bandeiras = getBandeiras(getTipoCartao(formaPagamento), tipoCartoes);
  const { diasReceber, taxa } = bandeiras.find(({ nome }) => nome === bandeiraCartao) ?? {};
  return {
    ...(taxa && { taxa }),
    ...(diasReceber && dataPagamento && { dataCredito: diasDepois(dataPagamento, diasReceber) }),
  };
}

function diasDepois(quando: Timestamp, dias: number): Timestamp {
  return Timestamp.fromDate(momentoDe(somarDias(diaEm(quando.toDate()), dias)));
}
