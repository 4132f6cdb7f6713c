import { TipoCartao, type BandeiraCartao, type Local } from '../core/business-document/local';
import { numero } from '../core/dinheiro';
import { FormaPagamentoFinanceiro } from './despesa';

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

/** What the business takes of a kind of card, each brand once. */
export function getBandeiras(tipo: TipoCartao | undefined, tipoCartoes: Local['tipoCartoes']): BandeiraCartao[] {
  const guardadas: (BandeiraCartao | string)[] = tipoCartoes?.find((aceito) => aceito.tipo === tipo)?.bandeiras ?? [];
  const bandeiras = new Map<string, BandeiraCartao>();
  for (const guardada of guardadas) {
    // Older entries are the bare name, and may stand beside the real one.
    if (typeof guardada !== 'string') bandeiras.set(guardada.nome, lerTaxas(guardada));
    else if (!bandeiras.has(guardada)) bandeiras.set(guardada, { nome: guardada, diasReceber: 0, taxa: 0 });
  }
  return [...bandeiras.values()];
}

/** Other programs store numbers as texts. */
function lerTaxas({ nome, diasReceber, taxa }: BandeiraCartao): BandeiraCartao {
  return { nome, diasReceber: numero(diasReceber), taxa: numero(taxa) };
}
