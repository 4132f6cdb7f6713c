import { DO_FATURAMENTO, Faturamento } from '../../../app/reports/faturamento';
import type { Business } from '../business';
import { readBody } from '../frame/api';
import { DO_PERIODO, vendasDoPeriodo } from './vendas-do-periodo';

/** What was sold in a period: the finished and paid orders of the shifts that began in it, or those placed in it. */
export function faturamento({ api, documents, equipe }: Business): void {
  api.post('/financeiro/relatorios/faturamento', async (c) => {
    const { porInsercao, ...periodo } = await readBody(c, { ...DO_PERIODO, porInsercao: 'flag?' });
    equipe.exigir(c, periodo.localId, 'Relatórios');
    const soma = new Faturamento();
    for await (const vendas of vendasDoPeriodo(documents, { ...periodo, porInsercao }, DO_FATURAMENTO))
      soma.somar(vendas);
    return c.json(soma.resposta());
  });
}
