import { diaEm, fimDoDia, momentoDe } from '../../../app/core/time/fuso';
import type { Periodo } from '../../../app/core/time/periodos';
import { DO_FATURAMENTO, Faturamento } from '../../../app/reports/faturamento';
import type { Business } from '../business';
import { readBody, type ApiContext } from '../frame/api';
import { fusoDoLocal } from '../hours/fuso-do-local';
import { DO_PERIODO, momento, naJanela, vendasDoPeriodo } from './vendas-do-periodo';

/**
 * What was sold in a period: the finished and paid orders of the shifts that began in it, or those that were placed in it,
 * also in a part of each day alone.
 */
export function faturamento({ api, documents, equipe, vendasPorDia }: Business): void {
  const somar = async (c: ApiContext) => {
    const { de, ate, ...alcance } = await readBody(c, { ...DO_PERIODO, de: 'text?', ate: 'text?' });
    const { localId, inicio, termino } = alcance;
    equipe.exigir(c, localId, 'Relatórios');
    const fuso = fusoDoLocal(documents, localId);
    const porInsercao = Boolean(de && ate);
    const dias = porInsercao ? undefined : diasInteiros(momento(inicio), momento(termino), fuso);
    const soma = new Faturamento();
    if (dias) for await (const { pagos } of vendasPorDia.ler(localId, dias)) soma.juntar(pagos);
    else {
      const vendas = vendasDoPeriodo(documents, { ...alcance, porInsercao }, [...DO_FATURAMENTO, 'data_insercao']);
      const conta = naJanela({ de, ate }, fuso);
      for await (const fatia of vendas) soma.somar(fatia.filter(conta));
    }
    return c.json(soma.resposta());
  };
  api.post('/financeiro/relatorios/faturamento', somar);
  // Another server does not know parts of the day. Under the name above it would answer for whole ones.
  api.post('/financeiro/relatorios/faturamento/horario', somar);
}

/** Nothing when the period begins or ends in the middle of a day. */
function diasInteiros(inicio: Date, termino: Date, fuso: string | null | undefined): Periodo | undefined {
  const dias = { inicio: diaEm(inicio, fuso), termino: diaEm(termino, fuso) };
  const inteiros =
    Number(momentoDe(dias.inicio, '00:00', fuso)) === Number(inicio) &&
    Number(fimDoDia(dias.termino, fuso)) === Number(termino);
  return inteiros ? dias : undefined;
}
