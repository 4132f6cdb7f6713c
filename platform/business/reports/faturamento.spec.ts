/*
 * Checks the turnover report through the HTTP interface, against sums that the test works out
 * itself from the stored orders. The first test stores the orders and the second counts among
 * them, so they depend on running in this order. The orders spread over method, type, status and
 * payment by remainders of their index, which mixes the cases without random data.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { somarDias } from '../../../app/core/time/calendario';
import { fimDoDia, momentoDe } from '../../../app/core/time/fuso';
import { alcanceDaJanela } from '../../../app/core/time/janela';
import type { FluxoMensal } from '../../../app/finance/fluxo-caixa';
import type { RespostaFaturamento } from '../../../app/reports/faturamento';
import { addManager } from '../../test/people';
import { TestPlatform } from '../../test/test-platform';
import type { Data } from '../frame/plain-values';

const LOCAL = 'locais/centro';
const PAGAMENTOS: Data[] = [
  { forma_pagamento: 'Dinheiro' },
  { forma_pagamento: 'Pix' },
  { forma_pagamento: 'Maquininha de cartão', tipoCartao: 'Crédito Visa' },
  { forma_pagamento: 'Maquininha de cartão', tipoCartao: 'Refeição Sodexo' },
  { forma_pagamento: 'A prazo' },
];

let server: TestPlatform;

before(async () => {
  server = await TestPlatform.start();
  server.platform.documents.set(LOCAL, { nome: 'Cantina', timezone: 'America/Sao_Paulo' });
  addManager(server, 'centro', 'ana');
});
after(() => server.stop());

/**
 * Asks for December 2024. Without `pessoa` the call is made by nobody signed in.
 */
const pedir = (pessoa?: string) => {
  const periodo = { inicio: momentoDe('2024-12-01'), termino: fimDoDia('2024-12-31') };
  return server.call('POST', '/api/financeiro/relatorios/faturamento', { ...periodo, localId: 'centro' }, pessoa);
};

test('a month holds what its finished and paid orders add up to, as in the cash flow', async () => {
  const { documents } = server.platform;
  // Shifts from 29 November to 7 January, each until after midnight; every third order of another kind.
  for (let i = 0; i < 120; i++) {
    // Three orders share a day: 120 orders make 40 days, and index 119 falls 39 days after 29
    // November, on 7 January.
    const data_hora = momentoDe(somarDias('2024-11-29', Math.floor(i / 3)), '22:00');
    // Multiples of 11 are cancelled and multiples of 7 unpaid, and must be missing from the
    // report. Multiples of 3 are deliveries, and those of 5 carry a coupon.
    documents.set(`${LOCAL}/pedidos/p${i}`, {
      tipo: ['Entregar', 'Levar', 'Consumir'][i % 3],
      status: i % 11 ? 'Finalizado' : 'Cancelado',
      pago: i % 7 > 0,
      data_hora,
      valor_total: 10.1 + i / 100,
      valor_entrega: i % 3 ? 0 : 4.35,
      cupom: i % 5 ? null : 1.1,
      produtos: [],
      ...PAGAMENTOS[i % PAGAMENTOS.length],
    });
    // Entered at 02:00 on the following day, four hours into the shift. The orders of the evening
    // of 31 December thus have an entry date in January and must still count for December, by
    // `data_hora`.
    documents.update(`${LOCAL}/pedidos/p${i}`, { data_insercao: new Date(data_hora.getTime() + 4 * 60 * 60_000) });
  }
  const formasPagamento = [
    { fp: 'Dinheiro', valor: 20.05 },
    // Nobody has said of which kind the card was.
    { fp: 'Maquininha de cartão', valor: 9.95 },
  ];
  // One order paid in two parts, 20.05 + 9.95 = 30, in the last minute of the month. It has no
  // `tipo`, so it raises turnover and order count but none of the counts per type.
  const dividido = { status: 'Finalizado', pago: true, data_hora: momentoDe('2024-12-31', '23:59'), produtos: [] };
  documents.set(`${LOCAL}/pedidos/dividido`, { ...dividido, valor_total: 30, forma_pagamento: null, formasPagamento });

  // São Paulo is three hours behind UTC, so the month runs from 03:00 UTC on the 1st to just
  // before 03:00 UTC on the next 1st. ISO text can be compared with such a shortened prefix.
  const vendas = documents.find<Data>(`${LOCAL}/pedidos`).filter(({ status, pago, data_hora }) => {
    return (
      status === 'Finalizado' &&
      pago &&
      (data_hora as Date).toISOString() >= '2024-12-01T03' &&
      (data_hora as Date).toISOString() < '2025-01-01T03'
    );
  });
  // Adds in whole cents, since sums of values such as 10.1 would otherwise differ from the report
  // in the last digits.
  const somar = (campo: string, quais = vendas) =>
    quais.reduce((soma, venda) => soma + Math.round(Number(venda[campo] ?? 0) * 100), 0) / 100;
  // The divided order has no single method and is not found here, so its two parts are added by
  // hand below. The card part of unknown kind is expected under credit.
  const por = (forma: string, cartao?: string) =>
    vendas.filter((v) => v['forma_pagamento'] === forma && (!cartao || v['tipoCartao'] === cartao));
  const reais = (valor: number) => Math.round(valor * 100) / 100;

  const { status, answer } = await pedir('ana');
  assert.equal(status, 200);
  const resposta = answer as unknown as RespostaFaturamento;
  // Makes sure that the comparison below is not one of nearly empty sums.
  assert.ok(vendas.length > 60);
  assert.deepEqual(resposta, {
    faturamento: somar('valor_total'),
    valorEntregaTotal: somar('valor_entrega'),
    qntEntrega: vendas.filter(({ tipo }) => tipo === 'Entregar').length,
    qntRetirar: vendas.filter(({ tipo }) => tipo === 'Levar').length,
    qntConsumo: vendas.filter(({ tipo }) => tipo === 'Consumir').length,
    pedidosFinalizados: vendas.length,
    descontosCupom: somar('cupom'),
    descontosFidelidade: 0,
    formasPagamento: {
      Dinheiro: reais(somar('valor_total', por('Dinheiro')) + 20.05),
      Pix: somar('valor_total', por('Pix')),
      'Cartão de Crédito': reais(somar('valor_total', por('Maquininha de cartão', 'Crédito Visa')) + 9.95),
      Refeição: somar('valor_total', por('Maquininha de cartão', 'Refeição Sodexo')),
      'A prazo': somar('valor_total', por('A prazo')),
    },
  });

  const dia = momentoDe('2024-12-10').toISOString();
  const fluxo = await server.call('POST', '/api/financeiro/fluxo-mensal', { dia, localId: 'centro' }, 'ana');
  // Months count from zero, so 11 is December. Both reports must agree on the same orders.
  assert.equal((fluxo.answer as unknown as FluxoMensal).pedidos[11]!.realizado, resposta.faturamento);
});

// Deliveries were entered at 02:00, after the shift of the evening before. A window from 18:00 to
// 02:30 on the 15th to the 17th finds those entered on the 16th, 17th and 18th, which makes 3.
// Ending at 23:59 it finds none. From 01:00 to 02:00 on the 10th it finds the one of that night,
// so the end itself is included.
test('a part of the day is one of each day, and one past midnight belongs to the day on which it begins', async () => {
  const vendidos = async (dias: [string, string], de: string, ate: string) => {
    // The range sent has to cover the whole window, which for one past midnight reaches into the
    // day after the last.
    const alcance = alcanceDaJanela({ inicio: dias[0], termino: dias[1] }, { de, ate });
    const url = '/api/financeiro/relatorios/faturamento/horario';
    return (await server.call('POST', url, { ...alcance, de, ate, localId: 'centro' }, 'ana')).answer['qntEntrega'];
  };
  // One is delivered each night at two, for the shift of the evening before.
  assert.deepEqual(
    [
      await vendidos(['2024-12-15', '2024-12-17'], '18:00', '02:30'),
      await vendidos(['2024-12-15', '2024-12-17'], '18:00', '23:59'),
      await vendidos(['2024-12-10', '2024-12-10'], '01:00', '02:00'),
    ],
    [3, 0, 1],
  );
});

// Rui is a manager too, but of another business, so he is known and refused with 403. A call
// without a person gets 401.
test('only the staff of the business that may read reports gets them', async () => {
  addManager(server, 'norte', 'rui');
  assert.equal((await pedir('rui')).status, 403);
  assert.equal((await pedir()).status, 401);
});
