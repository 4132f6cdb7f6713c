/*
 * Turns the answer of the sales report into a flat set of totals in which a missing figure becomes
 * 0. The payments arrive as amounts under the name of their method; a table assigns each name to a
 * total, and `totaisDe` adds up what falls to each.
 */
import { FormaPagamentoTipo } from '../core/business-document/local';
import { centavos } from '../core/dinheiro';
import { FormaPagamentoFinanceiro } from '../finance/despesa';
import type { RespostaFaturamento } from './faturamento';

/** The totals of the sales report. */
export interface TotaisFaturamento {
  total: number;
  desc: number;
  cupom: number;
  /**
   * The money charged for delivery, whereas `totalEntregas` is the number of deliveries.
   */
  entrega: number;
  qntPedidos: number;
  totalEntregas: number;
  totalRetirar: number;
  totalConsumo: number;
  totalDinheiro: number;
  totalCartao: number;
  totalPix: number;
  totalPixOnline: number;
  totalOnline: number;
  totalNaoInformado: number;
}

type Recebimento = keyof TotaisFaturamento;

/**
 * Four kinds of card share `totalCartao`. A name that is missing here is counted under
 * `totalNaoInformado`, so a new method needs an entry to get a total of its own.
 */
const FORMAS: Record<string, Recebimento> = {
  [FormaPagamentoTipo.dinheiro]: 'totalDinheiro',
  [FormaPagamentoTipo.pix]: 'totalPix',
  [FormaPagamentoTipo.pixOnline]: 'totalPixOnline',
  [FormaPagamentoTipo.online]: 'totalOnline',
  [FormaPagamentoFinanceiro.credito]: 'totalCartao',
  [FormaPagamentoFinanceiro.debito]: 'totalCartao',
  [FormaPagamentoFinanceiro.alimentacao]: 'totalCartao',
  [FormaPagamentoFinanceiro.refeicao]: 'totalCartao',
};

export function totaisDe(resposta: Partial<RespostaFaturamento>): TotaisFaturamento {
  const formas = Object.entries(resposta.formasPagamento ?? {});
  // Names are trimmed before the lookup, so stray spaces don't send an amount to the wrong total.
  // The sum runs in cents, as decimal fractions would drift: 0.1 and 0.2 add up to 10 + 20 = 30,
  // which gives 0.3. With no matching payment the result is 0.
  const recebido = (campo: Recebimento) =>
    formas
      .filter(([nome]) => (FORMAS[nome.trim()] ?? 'totalNaoInformado') === campo)
      .reduce((soma, [, valor]) => soma + centavos(valor), 0) / 100;
  return {
    total: resposta.faturamento ?? 0,
    desc: resposta.descontosFidelidade ?? 0,
    cupom: resposta.descontosCupom ?? 0,
    entrega: resposta.valorEntregaTotal ?? 0,
    qntPedidos: resposta.pedidosFinalizados ?? 0,
    totalEntregas: resposta.qntEntrega ?? 0,
    totalRetirar: resposta.qntRetirar ?? 0,
    totalConsumo: resposta.qntConsumo ?? 0,
    totalDinheiro: recebido('totalDinheiro'),
    totalCartao: recebido('totalCartao'),
    totalPix: recebido('totalPix'),
    totalPixOnline: recebido('totalPixOnline'),
    totalOnline: recebido('totalOnline'),
    totalNaoInformado: recebido('totalNaoInformado'),
  };
}
