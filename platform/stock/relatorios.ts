/*
 * Answers three report requests for one business and period. Each first goes through `lerPeriodo`,
 * which checks the permission for that report and turns the two moments sent into calendar days.
 * Turnover, cost of goods and the cost curve then add up the daily stock sums, while the sales
 * curve reads what the orders of each day brought in. Stock sums stay in thousandths and cents
 * while they are computed with, and are divided only for the answer.
 */
import { PermissaoMenu } from '../../app/accounts/usuario';
import { centavos, decimal } from '../../app/core/dinheiro';
import { diaEm } from '../../app/core/time/fuso';
import type { RelatorioCmv, RelatorioGiroEstoque } from '../../app/stock/relatorios-do-estoque';
import type { Business } from '../business/business';
import { readBody, type Api, type ApiContext } from '../business/frame/api';
import { lerDias } from '../business/finance/ler-dias';
import { fusoDoLocal } from '../business/hours/fuso-do-local';
import { momento } from '../business/reports/vendas-do-periodo';
import { curvaAbc } from './curva-abc';
import { custoTotal, type Resumo } from './resumo-do-insumo';
import { somarVendas, type VendasDosInsumos } from './vendas-dos-insumos';

const { relatorioGiroEstoque, relatorioCurvaABC, relatorioCMV } = PermissaoMenu;

/** How often the stock was sold, which stock items matter most, and what the goods that were sold have cost. */
export function relatoriosDoEstoque(api: Api, business: Business): void {
  const { documents, equipe, vendasPorDia } = business;
  const { somas } = business.movimentos;

  api.post('/relatorios/giro-estoque', async (c) => {
    const { localId, periodo } = await lerPeriodo(c, relatorioGiroEstoque);
    const insumos = await somas.doPeriodo(localId, periodo);
    const linhas = insumos.filter(existia).map((insumo) => {
      const { codigo, nome, unidadeMedida, vendido, estoqueInicial, estoqueFinal } = insumo;
      // Mean of the first and last stock only, not of each day. Both it and `vendido` are in
      // thousandths, so their quotient needs no conversion: 4750 / 30500 gives 0.16. A mean of
      // zero or less gives 0.
      const medio = (estoqueInicial + estoqueFinal) / 2;
      return {
        codigo,
        nome,
        unidadeMedida,
        totalVendas: vendido / 1000,
        volumeMedioEstoque: decimal(medio / 1000, 3),
        giroEstoque: medio > 0 ? decimal(vendido / medio) : 0,
      } satisfies RelatorioGiroEstoque;
    });
    // Items with equal turnover follow their code, so the order stays the same from one request to
    // the next.
    return c.json(linhas.sort((a, b) => b.giroEstoque - a.giroEstoque || a.codigo.localeCompare(b.codigo)));
  });

  api.post('/relatorios/curva-abc', async (c) => {
    const { localId, curva, periodo } = await lerPeriodo(c, relatorioCurvaABC);
    // Whatever else `curva` says, even when it is missing, leads to the sales curve.
    if (curva === 'Custos') {
      const insumos = await somas.doPeriodo(localId, periodo);
      return c.json(
        curvaAbc(insumos.map((insumo) => ({ ...insumo, quantidade: insumo.consumido, valor: custoTotal(insumo) }))),
      );
    }
    // Filled in place, day by day. It is keyed by stock item id, so code and name are looked up at
    // the end.
    const vendas: VendasDosInsumos = {};
    for await (const doDia of vendasPorDia.lerInsumos(localId, periodo)) somarVendas(vendas, doDia);
    return c.json(
      curvaAbc(Object.entries(vendas).map(([id, venda]) => ({ ...somas.identificar(localId, id), ...venda }))),
    );
  });

  api.post('/relatorios/cmv', async (c) => {
    const { localId, periodo } = await lerPeriodo(c, relatorioCMV);
    const insumos = await somas.doPeriodo(localId, periodo);
    // Each month was rounded to cents at its own price before this sum, so a year costs exactly
    // what its months do.
    const custo = insumos.reduce((total, insumo) => total + custoTotal(insumo), 0);
    const dias = lerDias(business, localId, periodo);
    const faturado = dias.reduce((soma, { vendasPagas }) => soma + centavos(vendasPagas), 0);
    const linhas = insumos.filter(existia).map((insumo) => ({
      codigo: insumo.codigo,
      nome: insumo.nome,
      estoqueInicial: insumo.estoqueInicial / 1000,
      quantidadeCompras: insumo.comprado / 1000,
      quantidadeConsumida: insumo.consumido / 1000,
      estoqueFinal: insumo.estoqueFinal / 1000,
      consumoTotal: custoTotal(insumo) / 100,
    }));
    // Cost as a percentage of paid sales, both in cents: 21500 of 200000 is 10.75. Without paid
    // sales it is 0, as there is nothing to divide by.
    return c.json({
      totalInsumoConsumidos: custo / 100,
      faturamento: faturado / 100,
      cmv: faturado ? decimal((custo / faturado) * 100) : 0,
      insumos: linhas.sort((a, b) => b.consumoTotal - a.consumoTotal || a.codigo.localeCompare(b.codigo)),
    } satisfies RelatorioCmv);
  });

  // The permission is checked before anything of the business is read. Which day a moment belongs
  // to depends on the business's time zone: 03:59 UTC on 1 March is still 28 February in Manaus.
  async function lerPeriodo(c: ApiContext, permissao: PermissaoMenu) {
    const corpo = await readBody(c, { localId: 'id', dataInicial: 'text', dataFinal: 'text', curva: 'text?' });
    const { localId, curva } = corpo;
    equipe.exigir(c, localId, permissao);
    const fuso = fusoDoLocal(documents, localId);
    const periodo = { inicio: diaEm(momento(corpo.dataInicial), fuso), termino: diaEm(momento(corpo.dataFinal), fuso) };
    return { localId, curva, periodo };
  }
}

/** In the period, or moved in it. */
function existia({ estoqueInicial, estoqueFinal, comprado, vendido, consumido }: Resumo): boolean {
  // Drops items that were used up before the period and have not moved since; their earlier days
  // still bring them into the sums. Negative numbers count as well.
  return [estoqueInicial, estoqueFinal, comprado, vendido, consumido].some(Boolean);
}
