import type { Local } from '../../../app/core/business-document/local';
import { somarDias } from '../../../app/core/time/calendario';
import { diaEm, momentoDe } from '../../../app/core/time/fuso';
import { periodoDe } from '../../../app/core/time/periodos';
import type { Business } from '../business';
import { readBody, Refusal, type ApiContext } from '../frame/api';
import { estaRecontando } from './recontagem';
import { dre, fluxoDiario, fluxoMensal, type Dia } from './demonstrativos';

const FLUXO = 'Fluxo de Caixa';

/** The cash flow and the income statement. */
export function extratos({ api, documents, equipe, memory }: Business): void {
  api.post('/financeiro/fluxo-mensal', async (c) => c.json(fluxoMensal(await lerDias(c, FLUXO, 'anoAtual'))));
  api.post('/financeiro/fluxo-diario', async (c) => c.json(fluxoDiario(await lerDias(c, FLUXO, 'mesAtual'))));
  api.post('/financeiro/dre', async (c) => c.json(dre(await lerDias(c, 'DRE', 'anoAtual'))));

  /** The days of the month or year in which the moment lies that was asked for, by the calendar of the business. */
  async function lerDias(c: ApiContext, permissao: string, periodo: 'mesAtual' | 'anoAtual'): Promise<Dia[]> {
    const { dia, localId } = await readBody(c, { dia: 'text', localId: 'id' });
    equipe.exigir(c, localId, permissao);
    // Better no statement than one that lacks half of the orders.
    if (estaRecontando(memory, localId)) throw new Refusal(503, 'Os valores estão sendo recalculados. Aguarde.');
    const momento = new Date(dia);
    const ano = momento.getFullYear();
    if (!(ano > 1900 && ano < 2300)) throw new Refusal(400, 'Dados incorretos: dia.');
    const fuso = documents.get<Local>(`locais/${localId}`)?.timezone;
    const { inicio, termino } = periodoDe(periodo, diaEm(momento, fuso));
    return documents.find<Dia>(`locais/${localId}/balancos_diario`, {
      orderBy: 'dia',
      from: momentoDe(inicio, '00:00', fuso),
      until: momentoDe(somarDias(termino, 1), '00:00', fuso),
    });
  }
}
