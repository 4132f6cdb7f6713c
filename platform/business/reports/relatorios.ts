/*
 * Answers two requests about a period of whole days, one for the products sold and one for the
 * state of the business, from the sums that `vendasPorDia` keeps. Each route reads the body,
 * checks that the person may see that report at that business, cuts the texts down to days and
 * hands what it reads to the code that shapes the answer. Registering the routes also starts the
 * upkeep of those sums.
 */
import type { Local } from '../../../app/core/business-document/local';
import { somarDias } from '../../../app/core/time/calendario';
import { diaEm } from '../../../app/core/time/fuso';
import { dentroDaJanela } from '../../../app/core/time/janela';
import type { CategoriaDespesa } from '../../../app/finance/categoria-despesa';
import type { Despesa } from '../../../app/finance/despesa';
import { ProdutosDoPeriodo } from '../../../app/reports/produtos-do-periodo';
import type { Business } from '../business';
import { lerDias } from '../finance/ler-dias';
import { readBody, Refusal } from '../frame/api';
import { fusoDoLocal } from '../hours/fuso-do-local';
import { nosDias } from '../hours/nos-dias';
import { dadosNegocio, maiorPrazo, type DiaVendido } from './dados-negocio';

/** Reports that read days and not orders, so that a year is as quick as a week. */
export function relatorios(business: Business): void {
  const { api, clock, documents, equipe, vendasPorDia } = business;
  // Without this, no change of an order would mark its day, and both reports would go on showing
  // old sums.
  vendasPorDia.acompanhar(business);

  api.post('/financeiro/relatorios/produtos', async (c) => {
    const corpo = await readBody(c, { inicio: 'text', termino: 'text', localId: 'id', de: 'text?', ate: 'text?' });
    const { localId, inicio, termino, de, ate } = corpo;
    equipe.exigir(c, localId, 'Relatórios');
    const periodo = { inicio: diaDe(inicio), termino: diaDe(termino) };
    const fuso = fusoDoLocal(documents, localId);
    const janela = de && ate ? { de, ate } : undefined;
    const soma = new ProdutosDoPeriodo(janela && ((momento) => dentroDaJanela(momento, janela, fuso)));
    // Only the single sales bear the moments by which a part of the day is picked. One day may
    // then come in several parts, so `somar` can run more than once for it.
    const dias = janela ? vendasPorDia.lerIntervalos(localId, periodo) : vendasPorDia.lerProdutos(localId, periodo);
    for await (const produtos of dias) soma.somar(produtos);
    return c.json(soma.resposta());
  });

  api.post('/financeiro/relatorios/dadosnegocio', async (c) => {
    const { localId, ...datas } = await readBody(c, { inicio: 'text', termino: 'text', localId: 'id' });
    equipe.exigir(c, localId, 'Meu Negócio');
    const periodo = { inicio: diaDe(datas.inicio), termino: diaDe(datas.termino) };
    const contas = lerDias(business, localId, periodo);
    const prazos = documents.get<Local>(`locais/${localId}`)!;
    const { timezone } = prazos;
    // Money from a sale before the period may arrive within it. With a longest term of 30 days, a
    // period from 2024-03-10 needs the sales from 2024-02-09 on.
    const comPrazo = { ...periodo, inicio: somarDias(periodo.inicio, -maiorPrazo(prazos)) };
    const vendas: DiaVendido[] = [];
    for await (const dia of vendasPorDia.ler(localId, comPrazo)) vendas.push(dia);
    const vencem = { orderBy: 'dataVencimento', ...nosDias(periodo, timezone) };
    // An expense keeps a copy of its category, which may have another name today.
    const categorias = documents.find<CategoriaDespesa>(`locais/${localId}/categorias_despesa`);
    const atuais = new Map(categorias.map((categoria) => [categoria.id, categoria]));
    // A category that no longer exists leaves the copy in the expense as it is.
    const despesas = documents.find<Despesa>(`locais/${localId}/despesas`, vencem).map((despesa) => {
      return { ...despesa, categoria: atuais.get(despesa.categoria?.id ?? '') ?? despesa.categoria };
    });
    // Around midnight the business and the server may be on different days.
    const hoje = diaEm(clock.now(), timezone);
    return c.json(dadosNegocio({ periodo, hoje, vendas, contas, despesas, prazos }));
  });
}

/** The day of "2024-03-10 23:59:59", by the calendar of the business. */
function diaDe(texto: string): string {
  const dia = texto.slice(0, 10);
  // The pattern alone would let 2024-13-01 through, which the parsing catches. Years outside 1000
  // to 2999 are refused.
  if (!/^[12]\d{3}-\d\d-\d\d$/.test(dia) || Number.isNaN(Date.parse(dia))) {
    throw new Refusal(400, 'Dados incorretos: período.');
  }
  return dia;
}
