/*
 * Turns the sums of single days into three reports: cash flow by month, cash flow by day and an
 * income statement. All of them add up the days through `somar`, calculate in whole cents and
 * divide by 100 only when they fill in the result. The monthly reports pick days by month without
 * looking at the year, so the caller has to pass the days, and the stock costs, of a single year.
 */
import { centavos, decimal } from '../../../app/core/dinheiro';
import type { DreMes } from '../../../app/finance/dre';
import type { FluxoDiario, FluxoMensal, SomaFluxoDiario, ValorFluxo } from '../../../app/finance/fluxo-caixa';
import type { Resumo } from '../../stock/resumo-do-insumo';
import type { SomasDoDia } from './balanco-diario';

/** The sums of one day, whose id is the day itself: "2024-03-10". */
export interface Dia extends SomasDoDia {
  /**
   * `porMes` reads the month from characters 5 and 6, so the zeros in front must not be left out.
   */
  id: string;
  dia: Date;
}

type Somas = Required<SomasDoDia>;

const MESES = Array.from({ length: 12 }, (_, i) => String(i + 1).padStart(2, '0'));

/** Planned and real amounts of each month of a year, and of the whole year. */
export function fluxoMensal(dias: Dia[]): FluxoMensal {
  // Twelve months followed by the total, so each line has 13 values. A day in March counts in
  // column 2 and again in column 12.
  const colunas = [...porMes(dias), somar(dias)];
  const linha = (previsto: (soma: Somas) => number, realizado: (soma: Somas) => number): ValorFluxo[] =>
    colunas.map((soma) => ({ previsto: previsto(soma) / 100, realizado: realizado(soma) / 100 }));
  return {
    pedidos: linha(
      (s) => s.totalPedidos,
      (s) => s.totalPedidosPagos,
    ),
    receitas: linha(
      (s) => s.recebimentosPrevistos,
      (s) => s.recebimentosRealizados,
    ),
    faturamento: linha(previstoEntrar, entrou),
    despesas: linha(
      (s) => s.pagamentosPrevistos,
      (s) => s.pagamentosRealizados,
    ),
    resultado: linha(
      (s) => previstoEntrar(s) - s.pagamentosPrevistos,
      (s) => entrou(s) - s.pagamentosRealizados,
    ),
  };
}

/** The days of a month on which something was due or has moved, in their order. */
export function fluxoDiario(dias: Dia[]): FluxoDiario {
  const todos = dias.map((dia) => ({ dia: dia.dia.toISOString(), ...linhaDiaria(somar([dia])) }));
  // `dia` is left out of the test because its text would make every day count. A day that took 50
  // and paid 50 stays, although its result is 0.
  return {
    todos: todos.filter(({ dia, ...valores }) => Object.values(valores).some(Boolean)),
    soma: linhaDiaria(somar(dias)),
  };
}

/** The income statement of a year, month by month. What the goods have cost is known where a stock is kept. */
export function dre(dias: Dia[], insumos: Pick<Resumo, 'custos'>[]): DreMes[] {
  // Carries the profit from month to month. It relies on `porMes` giving the months in order, and
  // it starts at 0 with each call.
  let acumulado = 0;
  return porMes(dias).map((soma, i) => {
    const receitaBruta = soma.vendasPagas + soma.outrasReceitas;
    const liquida = receitaBruta - soma.impostos;
    const cmv = custoDoMes(insumos, MESES[i]!);
    const bruto = liquida - cmv;
    const operacional = bruto - soma.operacional;
    // With 1000 of revenue, 100 of taxes, 300 for goods and 150 of operating expenses, 450 remain,
    // a margin of 50 % of the net 900. Another 200 for the three other kinds of expense leave 250.
    const liquido = operacional - soma.financeiro - soma.comercial - soma.pessoal;
    acumulado += liquido;
    // `cmv` is undefined without any stock items, which differs from a 0 for a month without
    // costs. The margin is 0 where there is no net revenue to divide by.
    return {
      receitaBruta: receitaBruta / 100,
      pedidos: soma.vendasPagas / 100,
      outrasReceitas: soma.outrasReceitas / 100,
      impostos: soma.impostos / 100,
      receitaOperacionalLiquida: liquida / 100,
      cmv: insumos.length ? cmv / 100 : undefined,
      lucroBruto: bruto / 100,
      despesasOperacional: soma.operacional / 100,
      lucroOperacional: operacional / 100,
      margemOperacional: liquida ? decimal((operacional / liquida) * 100) : 0,
      despesasFinanceira: soma.financeiro / 100,
      despesasComercial: soma.comercial / 100,
      despesasPessoal: soma.pessoal / 100,
      lucroLiquido: liquido / 100,
      lucroLiquidoAcumulado: acumulado / 100,
    };
  });
}

/** In cents. */
function custoDoMes(insumos: Pick<Resumo, 'custos'>[], mes: string): number {
  // The keys of `custos` end in the month, as in "-03". Their values are added unconverted, so
  // they have to be in cents already.
  const doMes = insumos.flatMap(({ custos }) =>
    Object.entries(custos).filter(([quando]) => quando.endsWith(`-${mes}`)),
  );
  return doMes.reduce((total, [, custo]) => total + custo, 0);
}

function linhaDiaria(soma: Somas): Required<SomaFluxoDiario> {
  return {
    recebimentos: entrou(soma) / 100,
    pagar: soma.pagamentosPrevistos / 100,
    pagos: soma.pagamentosRealizados / 100,
    previsto: (previstoEntrar(soma) - soma.pagamentosPrevistos) / 100,
    realizado: (entrou(soma) - soma.pagamentosRealizados) / 100,
  };
}

function entrou({ totalPedidosPagos, recebimentosRealizados }: Somas): number {
  return totalPedidosPagos + recebimentosRealizados;
}

function previstoEntrar({ totalPedidos, recebimentosPrevistos }: Somas): number {
  return totalPedidos + recebimentosPrevistos;
}

/**
 * A month without days still gets its place, filled with zeros, so that position and month always
 * match.
 */
function porMes(dias: Dia[]): Somas[] {
  return MESES.map((mes) => somar(dias.filter(({ id }) => id.slice(5, 7) === mes)));
}

/** In cents. */
function somar(dias: Dia[]): Somas {
  // Each amount is turned into cents before it is added, so that fractions such as 0.1 + 0.2 leave
  // no remainder.
  const total = (soma: keyof SomasDoDia) => dias.reduce((cents, dia) => cents + centavos(dia[soma]), 0);
  return {
    totalPedidos: total('totalPedidos'),
    vendasPagas: total('vendasPagas'),
    dividasPagas: total('dividasPagas'),
    totalPedidosPagos: total('totalPedidosPagos'),
    recebimentosPrevistos: total('recebimentosPrevistos'),
    recebimentosRealizados: total('recebimentosRealizados'),
    pagamentosPrevistos: total('pagamentosPrevistos'),
    pagamentosRealizados: total('pagamentosRealizados'),
    outrasReceitas: total('outrasReceitas'),
    impostos: total('impostos'),
    operacional: total('operacional'),
    pessoal: total('pessoal'),
    financeiro: total('financeiro'),
    comercial: total('comercial'),
  };
}
