import { FormaPagamentoTipo } from '../core/business-document/local';
import { centavos } from '../core/dinheiro';
import { formaDoCartao, lerCartao } from '../finance/cartoes-aceitos';
import { FormaPagamentoFinanceiro } from '../finance/despesa';
import { TipoPedido, type FormaPagamentoPedido, type Pedido } from '../orders/record/pedido';

/** What was sold in a period, in reais, as the back end answers. */
export interface RespostaFaturamento {
  faturamento: number;
  valorEntregaTotal: number;
  qntEntrega: number;
  qntRetirar: number;
  qntConsumo: number;
  pedidosFinalizados: number;
  descontosCupom: number;
  descontosFidelidade: number;
  /** What came in by each way to pay. Together it is all that was sold. */
  formasPagamento: Record<string, number>;
}

const NAO_INFORMADO = 'Não informado';

/** The members of an order that count. */
export const DO_FATURAMENTO = [
  'tipo',
  'valor_total',
  'valor_entrega',
  'cupom',
  'desc',
  'forma_pagamento',
  'fpDaDivida',
  'tipoCartao',
  'formasPagamento',
  'partesPagas',
] as const;
type Venda = Pick<Pedido, (typeof DO_FATURAMENTO)[number]>;

/** Adds up finished and paid orders, however many at a time they come. */
export class Faturamento {
  private readonly quantidades = { total: 0, Entregar: 0, Levar: 0, Consumir: 0 };
  /** In cents. */
  private readonly somas = { total: 0, entrega: 0, cupom: 0, desc: 0 };
  private readonly formas = new Map<string, number>();

  somar(vendas: readonly Venda[]): this {
    for (const venda of vendas) {
      const { tipo } = venda;
      this.quantidades.total++;
      if (tipo && tipo !== TipoPedido.indefinido) this.quantidades[tipo]++;
      this.somas.total += centavos(venda.valor_total);
      this.somas.entrega += centavos(venda.valor_entrega);
      this.somas.cupom += centavos(venda.cupom);
      this.somas.desc += centavos(venda.desc);
      for (const parte of recebido(venda)) this.receber(nomeDaForma(parte), parte.valor);
    }
    return this;
  }

  /** Adds what has been added up elsewhere. */
  juntar(parte: RespostaFaturamento): this {
    const { somas, quantidades } = this;
    quantidades.total += parte.pedidosFinalizados;
    quantidades.Entregar += parte.qntEntrega;
    quantidades.Levar += parte.qntRetirar;
    quantidades.Consumir += parte.qntConsumo;
    somas.total += centavos(parte.faturamento);
    somas.entrega += centavos(parte.valorEntregaTotal);
    somas.cupom += centavos(parte.descontosCupom);
    somas.desc += centavos(parte.descontosFidelidade);
    for (const [forma, valor] of Object.entries(parte.formasPagamento)) this.receber(forma, centavos(valor));
    return this;
  }

  resposta(): RespostaFaturamento {
    const { somas, quantidades } = this;
    return {
      faturamento: somas.total / 100,
      valorEntregaTotal: somas.entrega / 100,
      qntEntrega: quantidades.Entregar,
      qntRetirar: quantidades.Levar,
      qntConsumo: quantidades.Consumir,
      pedidosFinalizados: quantidades.total,
      descontosCupom: somas.cupom / 100,
      descontosFidelidade: somas.desc / 100,
      formasPagamento: Object.fromEntries(Array.from(this.formas, ([forma, valor]) => [forma, valor / 100])),
    };
  }

  private receber(nome: string, valor: number): void {
    // Nobody has said of which kind the card was. Other apps know no terminal, only kinds, and add these up.
    const forma = nome === FormaPagamentoTipo.maquininha ? FormaPagamentoFinanceiro.credito : nome;
    this.formas.set(forma, (this.formas.get(forma) ?? 0) + valor);
  }
}

/** So many cents in one way to pay. */
export interface ParteRecebida extends Pick<FormaPagamentoPedido, 'tipoCartao'> {
  fp?: FormaPagamentoPedido['fp'] | null;
  valor: number;
  /** It was owed first. */
  divida?: boolean;
}

/**
 * The ways in which an order was paid. What was bought on credit came in as the customer paid it later, if anybody has said
 * how. What the parts of a payment leave open nobody has named.
 */
export function recebido(venda: Venda): ParteRecebida[] {
  const { valor_total, forma_pagamento, fpDaDivida, tipoCartao } = venda;
  const total = centavos(valor_total);
  const divida = forma_pagamento === FormaPagamentoTipo.prazo;
  const fp = divida ? (fpDaDivida ?? forma_pagamento) : forma_pagamento;
  const partes = [venda.partesPagas, venda.formasPagamento].find((lista) => lista?.length);
  if (!partes) return [{ fp, tipoCartao, valor: total, divida }];
  const nomeadas = partes.map(({ fp, tipoCartao, valor }): ParteRecebida => ({
    fp,
    tipoCartao,
    valor: centavos(valor),
  }));
  const resto = total - nomeadas.reduce((soma, { valor }) => soma + valor, 0);
  return resto ? [...nomeadas, { fp: divida ? fp : undefined, valor: resto, divida }] : nomeadas;
}

/** The card terminal takes several kinds of cards: "Crédito Visa" is a "Cartão de Crédito". */
function nomeDaForma({ fp, tipoCartao }: Omit<ParteRecebida, 'valor'>): string {
  const cartao = fp === FormaPagamentoTipo.maquininha && formaDoCartao(lerCartao(tipoCartao).tipo);
  return cartao || fp || NAO_INFORMADO;
}
