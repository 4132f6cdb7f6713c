/*
 * Runs a test platform with one business and compares its monthly cash flow, daily cash flow and
 * income statement with sums that the tests work out from the stored documents. The first test
 * fills 40 evenings, changes some entries and asks for the reports through the API. The second one
 * starts from what the first has stored, moves the business to another time zone, then restarts on
 * the same data directory, so the order of the tests matters. Both read the shared variable for
 * the server at the moment of use, because the restart replaces it.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { somarDias } from '../../../app/core/time/calendario';
import { diaEm, momentoDe } from '../../../app/core/time/fuso';
import type { DreMes } from '../../../app/finance/dre';
import type { FluxoDiario, FluxoMensal } from '../../../app/finance/fluxo-caixa';
import { addManager } from '../../test/people';
import { TestPlatform } from '../../test/test-platform';
import type { Data } from '../frame/plain-values';

const LOCAL = 'locais/centro';

let server: TestPlatform;

before(async () => {
  server = await TestPlatform.start();
  server.platform.documents.set(LOCAL, { nome: 'Cantina', timezone: 'America/Sao_Paulo' });
  addManager(server, 'centro', 'ana');
});
after(() => server.stop());

async function pedir<Resposta>(extrato: string, dia: string): Promise<Resposta> {
  // Noon keeps the moment well away from midnight, where a shift of a few hours could make it
  // another day, month or year.
  const corpo = { dia: momentoDe(dia, '12:00').toISOString(), localId: 'centro' };
  const { status, answer } = await server.call('POST', `/api/financeiro/${extrato}`, corpo, 'ana');
  assert.equal(status, 200);
  return answer as Resposta;
}

const gravar = async (caminho: string, dados: Data) =>
  assert.equal(await server.set('ana', `${LOCAL}/${caminho}`, dados), 'ok');

test('cash flow and income statement of a month hold what its orders, revenues and expenses add up to', async () => {
  // Evenings from 29 November to 7 January. The last shift of the year runs into January.
  const noites = Array.from({ length: 40 }, (_, i) => somarDias('2024-11-29', i));
  // The other fields come last, so that they can add to the account or override what stands before
  // them.
  const conta = (dia: string, valor: number, outros: Data) => ({
    descricao: 'Conta',
    valor,
    dataCompetencia: momentoDe(dia),
    dataVencimento: momentoDe(dia),
    dataPagamento: momentoDe(dia),
    status: 'PAGO',
    ...outros,
  });
  const grupos = ['impostos', 'operacional', 'pessoal', 'financeiro', 'comercial', 'outro'];
  // Index 2 is 1 December and index 32 is 31 December, so the month has neighbours on both sides
  // that must not leak into its sums.
  for (const [i, dia] of noites.entries()) {
    const data_hora = momentoDe(dia, '22:00');
    // Amounts grow by a cent per evening, from 10.10 to 10.49, so one order taken for another
    // shows in the sum.
    const pedido = { data_hora, cliente: { nome: 'Rui' }, produtos: [], valor_total: 10.1 + i / 100 };
    // Orders of the past, which no client can write.
    const { documents } = server.platform;
    documents.set(`${LOCAL}/pedidos/a${i}`, {
      ...pedido,
      status: 'Confirmado',
      forma_pagamento: 'Dinheiro',
      pago: true,
    });
    // A remainder of 0 means cancelled: of the December evenings these are a7, a14, a21 and a28.
    documents.update(`${LOCAL}/pedidos/a${i}`, { status: i % 7 ? 'Finalizado' : 'Cancelado' });
    documents.set(`${LOCAL}/pedidos/b${i}`, {
      ...pedido,
      status: 'Finalizado',
      forma_pagamento: 'A prazo',
      pago: false,
    });
    await gravar(`receitas/r${i}`, conta(dia, 0.7, { formaPagamento: 'Pix' }));
    await gravar(`despesas/d${i}`, conta(dia, 3.3, { categoria: { grupoDRE: grupos[i % grupos.length] } }));
  }
  // Sold on credit in December, and paid in January.
  server.platform.clock.set(momentoDe('2025-01-20', '10:00'));
  await server.update('ana', `${LOCAL}/pedidos/b5`, { pago: true });
  server.platform.clock.set(new Date());
  await server.remove('ana', `${LOCAL}/despesas/d6`);
  // Unpaid, it leaves what was spent in December, but still weighs on the income statement: the
  // group operacional has d7, d13, d19, d25 and d31, which is 100.01 + 4 × 3.30 = 113.21.
  await server.update('ana', `${LOCAL}/despesas/d7`, { valor: 100.01, status: 'PENDENTE' });
  await server.update('ana', `${LOCAL}/despesas/d8`, { status: 'CANCELADO' });
  // The money of a card arrives in the next month.
  const dataCredito = momentoDe('2025-01-02');
  await server.update('ana', `${LOCAL}/receitas/r9`, { formaPagamento: 'Cartão de Débito', dataCredito });
  // This one is still paid by Pix, so its credit date must not move it out of December.
  await server.update('ana', `${LOCAL}/receitas/r10`, { dataCredito });

  const inicio = momentoDe('2024-12-01');
  const fim = momentoDe('2025-01-01');
  // Each amount is rounded to whole cents before it is added, so that fractions do not pile up.
  // Revenues and expenses have valor, orders have valor_total.
  const somar = (colecao: string, conta: (dados: Data) => boolean) =>
    server.platform.documents
      .find<Data>(`${LOCAL}/${colecao}`)
      .filter(conta)
      .reduce((soma, { valor, valor_total }) => soma + Math.round(Number(valor ?? valor_total) * 100), 0) / 100;
  // The start belongs to the month and the end does not, so nothing of 1 January is counted twice.
  const em = (data: unknown) => (data as Date) >= inicio && (data as Date) < fim;
  const pago = (c: Data) => c['status'] === 'PAGO' && em(c['dataPagamento']);
  // The order b5 is paid by now, so it is among the sales of December, the month in which it was
  // sold.
  const vendas = somar('pedidos', (p) => p['status'] === 'Finalizado' && !!p['pago'] && em(p['data_hora']));
  const divida = somar('pedidos', (p) => p['id'] === 'b5');
  // The cash flow goes by the day of payment: the 10.15 of b5 came in January and has to be taken
  // off here.
  const recebido = Math.round((vendas - divida) * 100) / 100;
  const receitas = somar('receitas', (r) => pago(r) && r['id'] !== 'r9');
  const despesas = somar('despesas', pago);
  const grupo = (nome: string) =>
    somar('despesas', (d) => {
      const { grupoDRE } = d['categoria'] as Data;
      return grupoDRE === nome && d['status'] !== 'CANCELADO' && em(d['dataCompetencia']);
    });

  const mensal = await pedir<FluxoMensal>('fluxo-mensal', '2024-12-31');
  const realizado = (linha: keyof FluxoMensal) => mensal[linha][11]!.realizado;
  // Sums of nothing would agree with an empty report. Expenses, for one, must come to 28 × 3.30 =
  // 92.40, as d6, d7 and d8 are out.
  assert.ok(vendas > 200 && receitas > 20 && despesas > 90);
  assert.deepEqual(
    [realizado('pedidos'), realizado('receitas'), realizado('despesas')],
    [recebido, receitas, despesas],
  );
  assert.equal(realizado('resultado'), Math.round((recebido + receitas - despesas) * 100) / 100);
  const janeiro = await pedir<FluxoDiario>('fluxo-diario', '2025-01-05');
  assert.equal(janeiro.todos.find(({ dia }) => dia === momentoDe('2025-01-20').toISOString())?.recebimentos, divida);

  // Any day of the month brings the whole month, and its sums must agree with those of the yearly
  // report.
  const diario = await pedir<FluxoDiario>('fluxo-diario', '2024-12-05');
  assert.equal(diario.soma.realizado, realizado('resultado'));
  assert.equal(diario.soma.pagar, mensal.despesas[11]!.previsto);
  assert.equal(diario.todos.length, 31);
  assert.equal(diario.todos.at(-1)!.dia, momentoDe('2024-12-31').toISOString());

  const dezembro = (await pedir<DreMes[]>('dre', '2024-01-01'))[11]!;
  const { pedidos, impostos, despesasOperacional, lucroLiquido, receitaBruta } = dezembro;
  // Here the full sales count, with b5, because the income statement goes by the day of the sale.
  assert.deepEqual([pedidos, impostos, despesasOperacional], [vendas, grupo('impostos'), grupo('operacional')]);
  // The last group, outro, is left out: its expenses are not expected to lower the net profit.
  const gastos = grupos.slice(0, 5).reduce((soma, nome) => soma + grupo(nome), 0);
  assert.equal(lucroLiquido, Math.round((receitaBruta! - gastos) * 100) / 100);

  assert.deepEqual((await pedir<FluxoDiario>('fluxo-diario', '2023-05-05')).todos, []);
});

test('the days are added up anew in another time zone, and once after an earlier version, while orders go on', async () => {
  const { dataDir } = server.config;
  const fuso = 'Europe/Lisbon';
  const pago = {
    status: 'Finalizado',
    forma_pagamento: 'Pix',
    pago: true,
    data_hora: momentoDe('2024-12-10', '23:30'),
  };
  // A report is refused with status 503 while the recount goes on, and pedir insists on 200. So
  // the eight turns also have to be enough to finish it.
  const somas = async () => {
    // Each turn deals with a page. What changes meanwhile lies in one that was, or in one that comes.
    for (let i = 0; i < 8; i++) {
      const { documents } = server.platform;
      // The recount walks through the ids in their order. An id with 0 in front soon lies behind
      // it, one with z still ahead, and a3x falls among the orders that were there before.
      for (const id of ['0', 'a3x', 'z'])
        documents.set(`${LOCAL}/pedidos/${id}${i}`, { ...pago, valor_total: 1.1 + i });
      documents.update(`${LOCAL}/pedidos/a${i + 8}`, { valor_total: 5 + i });
      server.platform.timetable.runAll();
    }
    const { pedidos, despesas } = await pedir<FluxoMensal>('fluxo-mensal', '2024-12-31');
    return [pedidos[11]!.realizado, despesas[11]!.realizado];
  };
  const esperadas = () => {
    // Expenses have no field pago and pass the first filter, which only drops unpaid orders. A
    // debt counts on the day it was settled, if the order names one, and otherwise on the day of
    // the sale.
    const somar = (colecao: string, status: string, valor: string, quando: string) =>
      server.platform.documents
        .find<Data>(`${LOCAL}/${colecao}`, { where: { status } })
        .filter((dados) => dados['pago'] !== false)
        .filter((dados) => diaEm((dados['data_quitacao'] ?? dados[quando]) as Date, fuso).startsWith('2024-12'))
        .reduce((soma, dados) => soma + Math.round(Number(dados[valor]) * 100), 0) / 100;
    return [
      somar('pedidos', 'Finalizado', 'valor_total', 'data_hora'),
      somar('despesas', 'PAGO', 'valor', 'dataPagamento'),
    ];
  };

  server.platform.documents.update(LOCAL, { timezone: fuso });
  // The arguments are worked out from left to right: the expected sums are read only after the
  // turns have changed the orders.
  assert.deepEqual(await somas(), esperadas());

  // Without the sums of the days and the mark in memory, the next start has to count everything
  // anew.
  for (const { id } of server.platform.documents.find(`${LOCAL}/balancos_diario`)) {
    server.platform.documents.remove(`${LOCAL}/balancos_diario/${id}`);
  }
  server.platform.memory.remove('dias-somados-com-dividas');
  await server.platform.stop();
  server = await TestPlatform.start({ dataDir });
  assert.deepEqual(await somas(), esperadas());
});
