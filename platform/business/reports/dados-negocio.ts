/*
 * Turns the sales, accounts and expenses of a period into the figures of the business dashboard.
 * Amounts travel as pairs of a name or day and whole cents, are merged by `soma`, and become reais
 * only when the answer is built. Sales count twice in different ways: on the day they were made as
 * turnover, and on the day their money arrives as income. The caller therefore has to load sales
 * from before the period too, and `maiorPrazo` tells how many days back.
 */
import { FormaPagamentoTipo, TipoCartao, type Local } from '../../../app/core/business-document/local';
import { centavos, decimal } from '../../../app/core/dinheiro';
import { diasEntre, somarDias } from '../../../app/core/time/calendario';
import type { Periodo } from '../../../app/core/time/periodos';
import { getBandeiras, lerCartao } from '../../../app/finance/cartoes-aceitos';
import { StatusFinanceiro, type Despesa } from '../../../app/finance/despesa';
import type { DadosNegocio, ValorDoDia } from '../../../app/reports/dados-negocio';
import { Faturamento, type ParteRecebida } from '../../../app/reports/faturamento';
import type { Dia } from '../finance/demonstrativos';
import type { Stored } from '../frame/plain-values';
import type { VendasDoDia } from './vendas-do-dia';

type Prazos = Pick<Local, 'tipoCartoes' | 'adquirentesTaxas'>;
export type DiaVendido = VendasDoDia & { dia: string };
/**
 * Cents are whole numbers, so adding many of them does not drift as fractions of a real would.
 */
type Valor = [nome: string, centavos: number];

interface Fontes {
  periodo: Periodo;
  hoje: string;
  /** Also of the days before, whose money arrives in the period. */
  vendas: DiaVendido[];
  /** What else came and went in the period. */
  contas: Dia[];
  /** Due in the period. */
  despesas: Stored<Despesa>[];
  prazos: Prazos;
}

const { maquininha, online, pixOnline } = FormaPagamentoTipo;
/** How the charts call what the sales report tells apart. */
const NOMES: Record<string, string> = {
  [pixOnline]: FormaPagamentoTipo.pix,
  [online]: 'Pagamento Online',
};

/** Nothing when nothing was sold, came or went. */
export function dadosNegocio({ periodo, hoje, vendas, contas, despesas, prazos }: Fontes): DadosNegocio | null {
  // Only the start is checked, so the sales handed in must not go beyond the end of the period.
  // Days are ISO text, which sorts as dates do.
  const doPeriodo = vendas.filter(({ dia }) => dia >= periodo.inicio);
  // A card sale of 10 March with `diasReceber` 30 counts on 9 April. It is thus in the income of
  // April but in the turnover of March, and income that falls outside the period at either end is
  // dropped.
  const receita = soma([
    ...vendas.flatMap(({ dia, formas }) =>
      formas.map((forma): Valor => [somarDias(dia, diasAteReceber(forma, prazos)), forma.valor]),
    ),
    ...contas.map(({ id, recebimentosRealizados, dividasPagas }): Valor => {
      return [id, centavos(recebimentosRealizados) + centavos(dividasPagas)];
    }),
  ]).filter(([dia, valor]) => valor && dia >= periodo.inicio && dia <= periodo.termino);
  const vendido = doPeriodo.map(({ dia, faturamento }): Valor => [dia, faturamento]);
  const pagas = contas.map(({ id, pagamentosRealizados }): Valor => [id, centavos(pagamentosRealizados)]);
  const previstas = despesas.filter(({ status }) => status !== StatusFinanceiro.cancelado);
  // Cancelled expenses do not count as something to show, nor do days on which the payments were
  // zero.
  if (!doPeriodo.length && !receita.length && !previstas.length && !total(pagas)) return null;
  const categorias = previstas.map(({ categoria, valor }): Valor => {
    return [categoria?.descricao || 'Sem categoria', centavos(valor)];
  });
  // The balance is money received less money paid. Neither turnover nor expenses that are merely
  // planned enter into it.
  return {
    saldo: (total(receita) - total(pagas)) / 100,
    faturamento: {
      total: total(vendido) / 100,
      faturamento: porDia(vendido),
    },
    recebimentos: { recebimentos: porDia(doPeriodo.map(({ dia, pagos }) => [dia, centavos(pagos.faturamento)])) },
    despesas: {
      despesas: porDia(pagas),
      totalDespesas: total(pagas) / 100,
      totalDespesasPrevista: total(categorias) / 100,
      ...(previstas.length && { despesasCategorias: porNome(categorias) }),
    },
    receita: { total: total(receita) / 100, receita: porDia(receita) },
    pedidos: dosPedidos(doPeriodo, periodo, hoje),
  };
}

/** The money of a sale in the period may be that of a sale so many days before. */
export function maiorPrazo({ tipoCartoes, adquirentesTaxas }: Prazos): number {
  // A missing or unreadable term counts as 0, and the leading 0 in `Math.max` keeps a business
  // without cards from getting -Infinity.
  const bandeiras = (tipoCartoes ?? []).flatMap(({ tipo }) => getBandeiras(tipo, tipoCartoes));
  const prazos = [...bandeiras, ...Object.values(adquirentesTaxas ?? {})].map((taxa) => Number(taxa?.diasReceber) || 0);
  return Math.max(0, ...prazos);
}

/**
 * The daily average of a running period stops at today: from the 1st to the 31st, seen on the
 * 10th, it divides by 10. A period that is over, or has not begun, is divided by its full length.
 */
function dosPedidos(dias: DiaVendido[], { inicio, termino }: Periodo, hoje: string): DadosNegocio['pedidos'] {
  const somar = (valor: (dia: DiaVendido) => number) => dias.reduce((soma, dia) => soma + valor(dia), 0);
  const reais = (valor: (dia: DiaVendido) => number) => somar(valor) / 100;
  const pedidos = somar((dia) => dia.pedidos);
  // Days that are still to come have no orders to count.
  const diasPassados = diasEntre(inicio, termino < hoje || inicio > hoje ? termino : hoje) + 1;
  // Folding into a new `Faturamento` leaves those of the single days as they were.
  const pagos = dias.reduce((soma, dia) => soma.juntar(dia.pagos), new Faturamento()).resposta();
  const formas = Object.entries(pagos.formasPagamento);
  // Card payments of which nobody noted the type are left out of the brands, though they remain in
  // the payment methods.
  const cartoes = dias.flatMap((dia) => dia.formas).filter(({ fp, tipoCartao }) => fp === maquininha && tipoCartao);
  return {
    pedidosAtendidos: pedidos,
    ticketMedio: pedidos ? decimal(reais((dia) => dia.faturamento) / pedidos) : 0,
    mediaPedidos: decimal(pedidos / diasPassados),
    totalEntrega: reais(({ tipos }) => tipos.entrega),
    totalRetirar: reais(({ tipos }) => tipos.retirar),
    totalRetirarSemCadastro: reais(({ tipos }) => tipos.retirarSemCadastro),
    totalConsumo: reais(({ tipos }) => tipos.consumo),
    formasPagamento: porNome(formas.map(([nome, valor]) => [NOMES[nome] ?? nome, centavos(valor)])),
    bandeiraCartao: porNome(cartoes.map((cartao) => [lerCartao(cartao.tipoCartao).bandeira, cartao.valor])),
    totalDescontoFidelidade: pagos.descontosFidelidade,
    totalDescontoCupom: pagos.descontosCupom,
    totalDescontoPromocao: reais(({ promocao }) => promocao),
  };
}

/**
 * Money without a known term counts as received on the day of the sale. That covers cash, and
 * cards whose brand or rate is not configured.
 */
function diasAteReceber(forma: ParteRecebida, { tipoCartoes, adquirentesTaxas }: Prazos): number {
  const { tipo, bandeira } = lerCartao(forma.tipoCartao);
  switch (forma.fp) {
    case maquininha:
      return getBandeiras(tipo, tipoCartoes).find(({ nome }) => nome === bandeira)?.diasReceber || 0;
    case online:
      // Whatever is not a debit card takes the credit term, also when the type is unknown.
      return adquirentesTaxas?.[tipo === TipoCartao.Debito ? 'debito' : 'credito']?.diasReceber || 0;
    case pixOnline:
      return adquirentesTaxas?.pix?.diasReceber || 0;
    default:
      return 0;
  }
}

function porDia(valores: Valor[]): ValorDoDia[] {
  // A day whose amounts cancel out or are zero is left out, so the chart has no point for it.
  // After `soma` no day occurs twice, and the comparison needs no case for equals.
  const dias = soma(valores).filter(([, valor]) => valor);
  return dias.sort(([a], [b]) => (a < b ? -1 : 1)).map(([data, valor]) => ({ data, valor: valor / 100 }));
}

/** The largest first. */
function porNome(valores: Valor[]): Record<string, number> {
  const nomes = soma(valores).sort(([, a], [, b]) => b - a);
  return Object.fromEntries(nomes.map(([nome, valor]) => [nome, valor / 100]));
}

function soma(valores: Valor[]): Valor[] {
  const somas = new Map<string, number>();
  for (const [nome, valor] of valores) somas.set(nome, (somas.get(nome) ?? 0) + valor);
  return [...somas];
}

function total(valores: Valor[]): number {
  return valores.reduce((soma, [, valor]) => soma + valor, 0);
}
