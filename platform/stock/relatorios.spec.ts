/*
 * Runs the stock reports and the income statement against a real test platform, with movements
 * whose sums can be worked out by hand. The first test writes movements and paid orders for
 * January to March, then checks that turnover, cost of goods and income statement agree on them.
 * The second stores orders alone and checks how their takings are split among ingredients. Both
 * share one server and one business, so they keep to different months.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { somarDias } from '../../app/core/time/calendario';
import { momentoDe } from '../../app/core/time/fuso';
import type { DreMes } from '../../app/finance/dre';
import type { RelatorioCmv, RelatorioCurvaAbc, RelatorioGiroEstoque } from '../../app/stock/relatorios-do-estoque';
import { addManager } from '../test/people';
import { addStock } from '../test/stock';
import { TestPlatform } from '../test/test-platform';
import type { Movimento } from './movimentos-guardados';

/**
 * Four hours behind UTC, so a movement shortly before midnight here already falls on the next day,
 * or month, in UTC.
 */
const FUSO = 'America/Manaus';

let server: TestPlatform;

before(async () => {
  server = await TestPlatform.start();
  // The time zone has to be stored before the first movement: the day of a movement is worked out
  // when it is recorded and kept as a sum for that day.
  server.platform.documents.set('locais/centro', { id: 'centro', timezone: FUSO });
  addManager(server, 'centro', 'ana');
  server.platform.insumos.salvarCategoria('centro', 'frios', 'Frios');
  const dados = { categoriaId: 'frios', unidadeMedida: 'Quilograma', quantidadeMinima: 0, descricao: null } as const;
  // The name doubles as the id, which is how `mover` finds the item again.
  for (const [i, nome] of ['Muçarela', 'Presunto', 'Brie'].entries()) {
    server.platform.insumos.cadastrar('centro', nome, { ...dados, codigo: `0000${i + 1}`, nome }, new Date());
  }
});
after(() => server.stop());

/**
 * Records a movement directly, without an order or invoice. `quantidade` carries no sign; `sinal`
 * decides whether it comes in or goes out.
 */
function mover(
  nome: string,
  [dia, hora]: [string, string],
  sinal: 1 | -1,
  tipo: Movimento['tipo'],
  quantidade: number,
  precoCusto?: number,
): void {
  const { insumos, movimentos } = server.platform;
  const operacao = sinal === 1 ? 'Entrada' : 'Saida';
  const data = momentoDe(dia, hora, FUSO);
  movimentos.registrar(
    'centro',
    insumos.buscar('centro', nome)!,
    { data, operacao, tipo, quantidade, precoCusto },
    data,
  );
}

/**
 * Asks for whole days, both ends included. The end is the last millisecond of `termino`: for
 * 2026-02-28 that is midnight of 1 March in Manaus less 1 ms, 03:59:59.999 UTC on 1 March. Reading
 * it as a UTC day would add a day to the period.
 */
async function pedir<Resposta>(relatorio: string, inicio: string, termino: string, outros = {}): Promise<Resposta> {
  const corpo = {
    localId: 'centro',
    dataInicial: momentoDe(inicio, '00:00', FUSO),
    dataFinal: new Date(momentoDe(somarDias(termino, 1), '00:00', FUSO).getTime() - 1),
    ...outros,
  };
  const { status, answer } = await server.call('POST', `/estoque/relatorios/${relatorio}`, corpo, 'ana');
  assert.equal(status, 200);
  return answer as Resposta;
}

test('weeks of sales, purchases and losses add up to the same in every report, and in the income statement', async () => {
  mover('Muçarela', ['2026-01-20', '08:00'], 1, 'CadastroInsumo', 5);
  mover('Muçarela', ['2026-01-21', '08:00'], 1, 'Compra', 10, 30);
  // Ten minutes before and after the month begins.
  mover('Muçarela', ['2026-01-31', '23:50'], -1, 'Pedido', 1);
  mover('Muçarela', ['2026-02-01', '00:10'], -1, 'Pedido', 2);
  mover('Muçarela', ['2026-02-03', '08:00'], 1, 'Compra', 10, 40);
  mover('Muçarela', ['2026-02-04', '08:00'], 1, 'Compra', 30, 44);
  // Goes back to the supplier: purchases fall from 40 to 38 kg, while the mean price still counts
  // all 40.
  mover('Muçarela', ['2026-02-05', '08:00'], -1, 'Devolucao', 2);
  // Comes back from an order, so February has sold 2 - 0.5 + 3.25 = 4.75 kg.
  mover('Muçarela', ['2026-02-10', '20:00'], 1, 'Pedido', 0.5);
  // Missing at a count: consumed but not sold, which makes 5 kg consumed against 4.75 sold.
  mover('Muçarela', ['2026-02-11', '20:00'], -1, 'Correcao', 0.25);
  mover('Muçarela', ['2026-02-28', '23:59'], -1, 'Venda', 3.25);
  // Never bought at a known price. Its first count is no purchase, and brings nothing back.
  mover('Presunto', ['2026-02-10', '20:00'], -1, 'Pedido', 1);
  mover('Presunto', ['2026-02-12', '20:00'], 1, 'Correcao', 9);
  // Bought after February, so it must not show up in that month's turnover, and as none of it is
  // used, March has no cost either.
  mover('Brie', ['2026-03-02', '08:00'], 1, 'Compra', 1, 90);
  const venda = { status: 'Finalizado', pago: true, cliente: { nome: 'Rui' }, produtos: [], valor_total: 1000 };
  // One order falls in January and two in February, at 1000 each.
  for (const [i, dia] of ['2026-01-31', '2026-02-01', '2026-02-28'].entries()) {
    const data_hora = momentoDe(dia, '18:00', FUSO);
    server.platform.documents.set(`locais/centro/pedidos/p${i}`, { ...venda, data_hora });
  }

  // Half of 14 and 46.5 kg, and of 0 and 8 kg.
  const giro = await pedir<RelatorioGiroEstoque[]>('giro-estoque', '2026-02-01', '2026-02-28');
  const { unidadeMedida } = server.platform.insumos.buscar('centro', 'Brie')!;
  // Muçarela has sold 4.75 of a mean stock of (14 + 47) / 2 = 30.5, which rounds to 0.16. Presunto
  // comes first with 1 / 4.
  assert.deepEqual(giro, [
    { codigo: '00002', nome: 'Presunto', unidadeMedida, totalVendas: 1, volumeMedioEstoque: 4, giroEstoque: 0.25 },
    {
      codigo: '00001',
      nome: 'Muçarela',
      unidadeMedida,
      totalVendas: 4.75,
      volumeMedioEstoque: 30.5,
      giroEstoque: 0.16,
    },
  ]);

  const cmv = await pedir<RelatorioCmv>('cmv', '2026-02-01', '2026-02-28');
  // 5 kg at 43,00, the mean of this month's purchases.
  assert.partialDeepStrictEqual(cmv, { totalInsumoConsumidos: 215, faturamento: 2000, cmv: 10.75 });
  // Presunto was consumed too, but without a known price it costs 0 and sorts behind. The stock
  // adds up: 14 + 38 - 5 = 47.
  assert.deepEqual(cmv.insumos[0], {
    codigo: '00001',
    nome: 'Muçarela',
    estoqueInicial: 14,
    quantidadeCompras: 38,
    quantidadeConsumida: 5,
    estoqueFinal: 47,
    consumoTotal: 215,
  });

  // The same money, month by month: 1 kg at 30,00 in January.
  const doAno = await pedir<RelatorioCmv>('cmv', '2026-01-01', '2026-12-31');
  // 30 + 215. A single mean price for the whole year would give another sum, since January bought
  // at 30 and February at 43.
  assert.equal(doAno.totalInsumoConsumidos, 245);
  const corpo = { dia: momentoDe('2026-06-15').toISOString(), localId: 'centro' };
  const meses = (await server.call('POST', '/api/financeiro/dre', corpo, 'ana')).answer as unknown as DreMes[];
  // Gross profit is the takings less this cost: 1000 - 30 in January, 2000 - 215 in February.
  assert.deepEqual(
    meses.slice(0, 3).map(({ cmv, lucroBruto }) => [cmv, lucroBruto]),
    [
      [30, 970],
      [215, 1785],
      [0, 0],
    ],
  );
  // Before the first movement there is no stock item to list.
  assert.deepEqual(await pedir('giro-estoque', '2025-12-01', '2025-12-31'), []);
});

test('what a dish brings in is shared by what it is made of, as the cost is', async () => {
  addStock(server, 'centro', 'Massa', 9, { produto: 'pizza', usa: 0.4 });
  addStock(server, 'centro', 'Queijo', 9, { produto: 'pizza', usa: 0.2 });
  addStock(server, 'centro', 'Suco', 9, { produto: 'suco' });
  // A pizza takes 0.4 of Massa at 5 and 0.2 of Queijo at 40, so its cost is 2 + 8. Its takings are
  // split 20 to 80: of 60, Massa gets 12 and Queijo 48.
  mover('Massa', ['2026-05-01', '08:00'], 1, 'Compra', 1, 5);
  mover('Queijo', ['2026-05-01', '08:00'], 1, 'Compra', 1, 40);
  const produtos = [
    { produto: { id: 'pizza', nome: 'Pizza' }, qnt: 2, valor: 60 },
    { produto: { id: 'suco', nome: 'Suco' }, qnt: 1, valor: 8 },
    { produto: { id: 'suco', nome: 'Suco' }, qnt: 5, valor: 40, statusProduto: 'Cancelado' },
  ];
  // `valor` is the price of the whole line, here 60 for two pizzas. The cancelled line must count
  // neither in quantity nor in money.
  const venda = { status: 'Finalizado', cliente: { nome: 'Rui' }, produtos, data_hora: momentoDe('2026-05-09') };
  server.platform.documents.set('locais/centro/pedidos/pago', { ...venda, valor_total: 68, pago: true });
  // What was sold on credit has left the stock as well.
  const fiado = { ...venda, produtos: [produtos[1]], valor_total: 8, pago: false };
  server.platform.documents.set('locais/centro/pedidos/fiado', fiado);

  const { valorTotal, produtos: linhas } = await pedir<RelatorioCurvaAbc>('curva-abc', '2026-05-01', '2026-05-31', {
    curva: 'Vendas',
  });
  // 60 for the pizzas and 8 for each of two juices, one paid and one on credit.
  assert.equal(valorTotal, 76);
  assert.deepEqual(
    linhas.map((linha) => [linha.nome, linha.quantidade, linha.precoUnitarioMedio, linha.total, linha.curva]),
    [
      ['Queijo', 0.4, 120, 48, 'A'],
      ['Suco', 2, 8, 16, 'B'],
      ['Massa', 0.8, 15, 12, 'C'],
    ],
  );
  // Shares of 76, largest first: 48 is 63.16 %, and with the 16 of Suco it is 64, or 84.21 %.
  assert.deepEqual(
    linhas.map((linha) => [linha.percentualValorTotal, linha.percentualAcumulado]),
    [
      [63.16, 63.16],
      [21.05, 84.21],
      [15.79, 100],
    ],
  );
});
