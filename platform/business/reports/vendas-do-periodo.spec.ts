/*
 * Asks for the reports on customers and on deliveries over eight stored orders, of which six are
 * finished, paid and from the shift of 10 March. Both tests only read, so they can share the
 * server and its orders.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { momentoDe } from '../../../app/core/time/fuso';
import { addManager } from '../../test/people';
import { TestPlatform } from '../../test/test-platform';
import type { Data } from '../frame/plain-values';

let server: TestPlatform;
const em = (hora: string, dia = '2024-03-10') => momentoDe(dia, hora);
const periodo = { inicio: em('00:00'), termino: em('23:59:59'), localId: 'centro' };
const pedir = async (relatorio: string, outros: Data = {}) => {
  const url = `/api/financeiro/relatorios/${relatorio}`;
  const { status, answer } = await server.call('POST', url, { ...periodo, ...outros }, 'ana');
  assert.equal(status, 200);
  return answer as unknown as Data[];
};

before(async () => {
  server = await TestPlatform.start();
  const { documents } = server.platform;
  documents.set('locais/centro', { nome: 'Cantina', timezone: 'America/Sao_Paulo' });
  addManager(server, 'centro', 'ana');
  // Saiu is not stored as a deliverer below, so the fee of 7 on the order that names him appears
  // in no row.
  const [edu, lia, saiu] = ['Edu', 'Lia', 'Saiu'].map((nome) => ({ id: nome, nome }));
  for (const um of [edu!, lia!]) documents.set(`locais/centro/entregadores/${um.id}`, um);
  const pedidos: Data[] = [
    { cliente: { uid: 'rui', nome: 'Rui' }, valor_total: 50, tipo: 'Entregar', valor_entrega: 5 },
    { cliente: { id: 'ana', nome: 'Ana' }, valor_total: 0.2, desc: 2, cupom: 2.2, tipo: 'Entregar' },
    { cliente: { id: 'ana', uid: 'x', nome: 'Ana Sá' }, valor_total: 0.1, cupom: 1.1, tipo: 'Levar', valor_entrega: 9 },
    { cliente: { nome: 'Balcão' }, valor_total: 99, tipo: 'Entregar', valor_entrega: 0.1, entregador: edu },
    // An older order.
    { cliente: null, valor_total: 99, valor_entrega: 0.2, entregador: edu },
    { cliente: null, valor_total: 99, valor_entrega: 7, tipo: 'Entregar', entregador: saiu },
    { cliente: { uid: 'rui', nome: 'Rui' }, pago: false },
    { cliente: { uid: 'rui', nome: 'Rui' }, data_hora: em('00:00', '2024-03-11') },
  ];
  pedidos.forEach((pedido, i) => {
    const caminho = `locais/centro/pedidos/p${i}`;
    documents.set(caminho, { status: 'Finalizado', pago: true, data_hora: em('18:00'), ...pedido });
    // The hours run from 18:00 to 23:00 for p0 to p5 and begin again with p6; the remainder keeps
    // them within the day.
    documents.update(caminho, { data_insercao: em(`${18 + (i % 6)}:00`) });
  });
});
after(() => server.stop());

test('who ordered most often or most rarely, also in a part of the day', async () => {
  const clientes = async (outros: Data) =>
    (await pedir('clientes', outros)).map(({ nome, qnt, total, fidelidade, cupom }) => [
      nome,
      qnt,
      total,
      fidelidade,
      cupom,
    ]);
  // Both orders meet under the id `ana`, although one has a `uid` too. Added as plain fractions,
  // 0.1 and 0.2 would not give exactly 0.3.
  const ana = ['Ana Sá', 2, 0.3, 2, 3.3];
  const rui = ['Rui', 1, 50, 0, 0];
  assert.deepEqual(await clientes({ menosCompram: false }), [ana, rui]);
  assert.deepEqual(await clientes({ menosCompram: true }), [rui, ana]);
  // The window runs past midnight and lets in p2 to p5, of which only p2 has a customer with an
  // id.
  assert.deepEqual(await clientes({ menosCompram: false, de: '20:00', ate: '02:00' }), [['Ana Sá', 1, 0.1, 0, 1.1]]);
});

test('deliveries and their fees for each deliverer, with the orders behind them', async () => {
  const linhas = (await pedir('entregas')).map(({ entregador, quantidade, gratis, total }) => {
    return [(entregador as Data | null)?.['nome'], quantidade, gratis, total];
  });
  // p0 and p1 have no deliverer, and p1 has no fee, hence one free. The 9 of p2 is left out
  // because it was taken away, p4 has no kind but counts through its deliverer, and Lia is listed
  // with nothing.
  assert.deepEqual(linhas, [
    [undefined, 2, 1, 5],
    ['Edu', 2, 0, 0.3],
    ['Lia', 0, 0, 0],
  ]);
  // Without a name it asks for the deliveries that have no deliverer. The order placed last comes
  // first.
  const ids = async (entregador?: string) => (await pedir('entregas/pedidos', { entregador })).map(({ id }) => id);
  assert.deepEqual(
    [await ids('Edu'), await ids()],
    [
      ['p4', 'p3'],
      ['p1', 'p0'],
    ],
  );
});
