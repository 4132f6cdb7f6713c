import type { Local } from '../../../app/core/business-document/local';
import { somarDias } from '../../../app/core/time/calendario';
import { diaEm, momentoDe } from '../../../app/core/time/fuso';
import type { Despesa } from '../../../app/finance/despesa';
import type { Business } from '../business';
import type { Dia } from '../finance/demonstrativos';
import { estaRecontando } from '../finance/recontagem';
import { readBody, Refusal } from '../frame/api';
import { dadosNegocio, maiorPrazo } from './dados-negocio';
import { VendasPorDia } from './vendas-por-dia';

/** Reports that read days and not orders, so that a year is as quick as a week. */
export function relatorios(business: Business): void {
  const { api, clock, documents, equipe, memory } = business;
  const vendasPorDia = new VendasPorDia(business);
  vendasPorDia.acompanhar(business);

  api.post('/financeiro/relatorios/dadosnegocio', async (c) => {
    const { localId, ...datas } = await readBody(c, { inicio: 'text', termino: 'text', localId: 'id' });
    equipe.exigir(c, localId, 'Meu Negócio');
    const periodo = { inicio: diaDe(datas.inicio), termino: diaDe(datas.termino) };
    // Better no figures than some that lack half of the orders.
    if (estaRecontando(memory, localId)) throw new Refusal(503, 'Os valores estão sendo recalculados. Aguarde.');
    const prazos = documents.get<Local>(`locais/${localId}`)!;
    const { timezone } = prazos;
    const vendas = await vendasPorDia.ler(localId, {
      ...periodo,
      inicio: somarDias(periodo.inicio, -maiorPrazo(prazos)),
    });
    const entre = (orderBy: string) => ({
      orderBy,
      from: momentoDe(periodo.inicio, '00:00', timezone),
      until: momentoDe(somarDias(periodo.termino, 1), '00:00', timezone),
    });
    const contas = documents.find<Dia>(`locais/${localId}/balancos_diario`, entre('dia'));
    const despesas = documents.find<Despesa>(`locais/${localId}/despesas`, entre('dataVencimento'));
    const hoje = diaEm(clock.now(), timezone);
    return c.json(dadosNegocio({ periodo, hoje, vendas, contas, despesas, prazos }));
  });
}

/** The day of "2024-03-10 23:59:59", by the calendar of the business. */
function diaDe(texto: string): string {
  const dia = texto.slice(0, 10);
  if (!/^\d{4}-\d\d-\d\d$/.test(dia) || Number.isNaN(Date.parse(dia))) {
    throw new Refusal(400, 'Dados incorretos: período.');
  }
  return dia;
}
