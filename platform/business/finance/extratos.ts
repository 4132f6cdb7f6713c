/*
 * Answers three requests for financial reports: cash flow by month, cash flow by day and income
 * statement. Each goes the same way: the body is read, the permission for that menu is required,
 * the moment becomes a month or year of the business, and the stored days of that period are
 * turned into the report. Only the income statement also needs the sums of stock movements.
 */
import type { PermissaoMenu } from '../../../app/accounts/usuario';
import { diaEm } from '../../../app/core/time/fuso';
import { periodoDe, type Periodo } from '../../../app/core/time/periodos';
import type { Business } from '../business';
import { readBody, Refusal, type ApiContext } from '../frame/api';
import { fusoDoLocal } from '../hours/fuso-do-local';
import { dre, fluxoDiario, fluxoMensal } from './demonstrativos';
import { lerDias } from './ler-dias';

const FLUXO = 'Fluxo de Caixa';

/** The cash flow and the income statement. */
export function extratos(business: Business): void {
  const { api, documents, equipe, movimentos } = business;

  api.post('/financeiro/fluxo-mensal', async (c) => {
    const { localId, periodo } = await lerPeriodo(c, FLUXO, 'anoAtual');
    return c.json(fluxoMensal(lerDias(business, localId, periodo)));
  });

  api.post('/financeiro/fluxo-diario', async (c) => {
    const { localId, periodo } = await lerPeriodo(c, FLUXO, 'mesAtual');
    return c.json(fluxoDiario(lerDias(business, localId, periodo)));
  });

  api.post('/financeiro/dre', async (c) => {
    const { localId, periodo } = await lerPeriodo(c, 'DRE', 'anoAtual');
    const insumos = await movimentos.somas.doPeriodo(localId, periodo);
    return c.json(dre(lerDias(business, localId, periodo), insumos));
  });

  /** The month or year in which the moment lies that is asked for, by the calendar of the business. */
  async function lerPeriodo(
    c: ApiContext,
    permissao: PermissaoMenu,
    nome: 'mesAtual' | 'anoAtual',
  ): Promise<{ localId: string; periodo: Periodo }> {
    const { dia, localId } = await readBody(c, { dia: 'text', localId: 'id' });
    equipe.exigir(c, localId, permissao);
    const momento = new Date(dia);
    const ano = momento.getFullYear();
    // An unreadable date gives NaN, which fails both comparisons, so the negated test refuses it
    // too.
    if (!(ano > 1900 && ano < 2300)) throw new Refusal(400, 'Dados incorretos: dia.');
    // The zone decides the period: 01:00 UTC on 1 January is still 31 December in São Paulo, and
    // brings the old year.
    return { localId, periodo: periodoDe(nome, diaEm(momento, fusoDoLocal(documents, localId))) };
  }
}
