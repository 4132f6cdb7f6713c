/*
 * Changes orders and then compares the stored balances of each day, or the single sales read from
 * them, with what the orders hold. The first test puts a restarted platform in the shared `server`
 * and leaves the business in another time zone, and the second goes on with both.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { momentoDe } from '../../../app/core/time/fuso';
import { addManager } from '../../test/people';
import { TestPlatform } from '../../test/test-platform';
import type { Data } from '../frame/plain-values';

const LOCAL = 'locais/centro';
const item = { id: 'bacon', nome: 'Bacon', preco: '2,50' };
/**
 * An order with these lines sells 2 pizzas for 80.2; the juice is cancelled and must not appear.
 */
const PRODUTOS = [
  {
    produto: { id: 'pizza', nome: 'Pizza', preco: 40 },
    qnt: 2,
    valor: 80.2,
    opcoes: [{ id: 'borda', nome: 'Borda', qnt: 1, obrigatorio: false, item }],
  },
  { produto: { id: 'suco', nome: 'Suco', preco: 9 }, qnt: 1, valor: 9, opcoes: [], statusProduto: 'Cancelado' },
];

let server: TestPlatform;
before(async () => {
  server = await TestPlatform.start();
  server.platform.documents.set(LOCAL, { nome: 'Cantina', timezone: 'America/Sao_Paulo' });
  addManager(server, 'centro', 'ana');
});
after(() => server.stop());

/** By day and product: units and reais. */
async function somas(): Promise<unknown[]> {
  const { documents, timetable, vendasPorDia } = server.platform;
  // Starts the pending sums without waiting for the timer; `parar` then waits until they are
  // stored. Read any earlier, the balances could still be the old ones.
  timetable.runAll();
  await vendasPorDia.parar();
  return documents
    .find<{ produtos: Record<string, Data> }>(`${LOCAL}/balancos_produtos`)
    .flatMap((dia) =>
      Object.entries(dia.produtos).map(([id, { quantidade, total }]) => [dia.id, id, quantidade, total]),
    );
}

test('a day holds what was sold of each product, also after corrections and for orders from before', async () => {
  const { documents } = server.platform;
  // The shift runs past midnight.
  const pedido = { status: 'Finalizado', pago: true, data_hora: momentoDe('2024-03-10', '23:00'), produtos: PRODUTOS };
  // Placed on the 11th, it still counts on the 10th, when its shift began.
  documents.set(`${LOCAL}/pedidos/a`, { ...pedido, data_insercao: momentoDe('2024-03-11', '01:00') });
  documents.set(`${LOCAL}/pedidos/b`, pedido);
  documents.set(`${LOCAL}/pedidos/c`, { ...pedido, pago: false });
  // Brought along from another program, and incomplete.
  documents.set(`${LOCAL}/pedidos/d`, { ...pedido, produtos: [null] });
  documents.set(`${LOCAL}/pedidos/e`, { ...pedido, produtos: [{ qnt: 1, valor: 5, opcoes: null }] });
  // Orders a and b give 2 × 2 units and 2 × 80.2. The unpaid c and the incomplete d and e add
  // nothing, nor do they keep the day from being added up.
  assert.deepEqual(await somas(), [['2024-03-10', 'pizza', 4, 160.4]]);
  const { opcoes } = documents.get<{ produtos: { pizza: Data } }>(`${LOCAL}/balancos_produtos/2024-03-10`)!.produtos
    .pizza;
  // One bacon on each of the 4 pizzas, at 2,50, makes 10.
  assert.partialDeepStrictEqual(opcoes, { borda: { itens: { bacon: { quantidade: 4, total: 10 } } } });

  documents.update(`${LOCAL}/pedidos/b`, { status: 'Cancelado' });
  // A moved order has to mark the day it leaves as well as the new one, or its pizzas would stay
  // on the 10th too.
  documents.update(`${LOCAL}/pedidos/a`, { data_hora: momentoDe('2024-03-09', '23:00') });
  assert.deepEqual(await somas(), [['2024-03-09', 'pizza', 2, 80.2]]);
  // 23:00 on the 9th in São Paulo is 02:00 on the 10th in Lisbon, so the same sale changes its
  // day.
  documents.update(LOCAL, { timezone: 'Europe/Lisbon' });
  assert.deepEqual(await somas(), [['2024-03-10', 'pizza', 2, 80.2]]);

  documents.remove(`${LOCAL}/balancos_produtos/2024-03-10`);
  // With this mark gone, the next start treats the stored orders as never added up and goes
  // through their days again, which brings back the balance removed above.
  server.platform.memory.remove('vendas-somadas-por-sabor');
  const { dataDir } = server.config;
  await server.platform.stop();
  server = await TestPlatform.start({ dataDir });
  assert.deepEqual(await somas(), [['2024-03-10', 'pizza', 2, 80.2]]);
});

test('a day of a thousand orders keeps every single sale, and loses none when it becomes a quiet one', async () => {
  const { documents, vendasPorDia } = server.platform;
  const sabores = Array.from({ length: 8 }, (_, i) => ({ ...item, id: `sabor${i}` }));
  const opcoes = [{ id: 'sabores', nome: 'Sabores', qnt: 8, obrigatorio: false, itens: sabores }];
  const produtos = [{ produto: { id: 'pizza', nome: 'Pizza', preco: 40 }, qnt: 1, valor: 40, opcoes }];
  const abertura = momentoDe('2024-05-01', '11:00');
  const pedido = { status: 'Finalizado', pago: true, data_hora: abertura, produtos };
  documents.together(() => {
    for (let i = 0; i < 1000; i++) {
      const data_insercao = new Date(abertura.getTime() + i * 30_000);
      documents.set(`${LOCAL}/pedidos/festa${i}`, { ...pedido, data_insercao });
    }
  });
  const vendas = async () => {
    const periodo = { inicio: '2024-05-01', termino: '2024-05-01' };
    let quantas = 0;
    // A document takes at most 250 orders, so this day comes in at least four parts, whose sales
    // are added together here.
    for await (const { pizza } of vendasPorDia.lerIntervalos('centro', periodo)) quantas += pizza!.intervalos.length;
    return quantas;
  };
  assert.equal(await vendas(), 1000);
  documents.together(() => {
    for (let i = 1; i < 1000; i++) documents.remove(`${LOCAL}/pedidos/festa${i}`);
  });
  // A single order needs one document. Had the further ones of that day stayed, their old sales
  // would be counted as well.
  assert.equal(await vendas(), 1);
});
