/*
 * Plays through Fridays with a lunch and a dinner period, moving the clock and running the
 * timetable, to see which products are on sale and which orders are taken. The tests share one
 * server and run in order on ever later Fridays, so products from earlier ones remain. This is why
 * the second test looks only for its own product instead of comparing the whole list.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { lineOf, orderOf } from '../../test/orders';
import { addManager } from '../../test/people';
import { TestPlatform } from '../../test/test-platform';

let server: TestPlatform;

/** Open on Fridays for lunch and for dinner. */
before(async () => {
  server = await TestPlatform.start();
  const { documents } = server.platform;
  documents.set('locais/centro', { id: 'centro' });
  addManager(server, 'centro', 'ana');
  // `vaga` is where the slot for scheduled orders begins, later than the period itself: lunch
  // opens at 11:00, but its slot runs from 14:00 to 15:00.
  const periodo = (id: string, inicio: string, termino: string, vaga: string) => {
    const venda = { id, inicio: vaga, termino, agendamento: true, maximo: { entregar: 9, retirar: 9 } };
    const agenda = { agendamento: true, agendaOutroCaixa: true, qtDiasAgendarPedido: 1, vendas: [venda] };
    return { id, inicio, termino, aberto: true, ...agenda };
  };
  documents.set('locais/centro/dias_funcionamento/sexta', {
    numeroDaSemana: 6,
    aberto: true,
    horariosDia: [periodo('almoco', '11:00', '15:00', '14:00'), periodo('jantar', '18:00', '23:00', '19:00')],
  });
});

after(() => server.stop());

/** Friday is 2030-03-01. Which of the products are on at that time? */
function ligadosEm(hora: string): string[] {
  // `hora` carries the day too: '01T11:00' becomes 2030-03-01T11:00:00-03:00.
  server.platform.clock.set(new Date(`2030-03-${hora}:00-03:00`));
  server.platform.timetable.runAll();
  return ligados();
}

function ligados(): string[] {
  return server.platform.documents.find('locais/centro/produtos', { where: { on: true } }).map(({ id }) => id);
}

const desligar = (produto: string, desativado: string) =>
  server.update('ana', `locais/centro/produtos/${produto}`, { on: false, desativado });

test('products go on and off with their periods, and with the shift, but never against the staff', async () => {
  // An hour before lunch, so a product tied to lunch must go off as soon as it is tied.
  ligadosEm('01T10:00');
  for (const produto of ['agua', 'feijoada', 'pizza']) {
    await server.set('ana', `locais/centro/produtos/${produto}`, { on: true });
  }
  await server.set('ana', 'locais/centro/produtos/feijoada/horarios/almoco', { horarioId: 'almoco' });
  // The timetable has not run since the period was added: the write alone has taken the feijoada
  // off.
  assert.deepEqual(ligados(), ['agua', 'pizza']);
  assert.deepEqual(ligadosEm('01T11:00'), ['agua', 'feijoada', 'pizza']);

  // All three go off during lunch, and at 14:59 no period has ended yet that could bring one back.
  await desligar('feijoada', 'temporario');
  await desligar('agua', 'temporario');
  await desligar('pizza', 'permanente');
  assert.deepEqual(ligadosEm('01T14:59'), []);
  // The shift has ended. What is sold at lunch only waits for the next one.
  assert.deepEqual(ligadosEm('01T15:00'), ['agua']);
  // Dinner starts a shift but not the period of the feijoada.
  assert.deepEqual(ligadosEm('01T18:00'), ['agua']);
  // A week later it is lunch again. The pizza was switched off for good and stays so.
  assert.deepEqual(ligadosEm('08T12:00'), ['agua', 'feijoada']);
});

test('a category that is off until the end of the shift comes back with its products', async () => {
  const categoria = 'locais/centro/categorias/sucos';
  const pedido = { local: 'centro', desativado: 'temporario' };
  const produto = { on: true, categoria: { id: 'sucos' } };
  // Either the category itself says that it is off for the shift, or it says nothing and the
  // reason arrives with the call that updates its products. Each way has a Friday of its own and
  // starts with both switched on again.
  const maneiras: [string, () => Promise<unknown>][] = [
    ['15', () => server.update('ana', categoria, { status: 'Desativado', desativado: 'temporario' })],
    [
      '22',
      async () => {
        await server.update('ana', categoria, { status: 'Desativado' });
        await server.call('POST', '/api/categorias/atualizar-produtos/sucos', pedido, 'ana');
      },
    ],
  ];
  for (const [dia, desligarCategoria] of maneiras) {
    ligadosEm(`${dia}T12:00`);
    await server.set('ana', categoria, { descricao: 'Sucos', status: 'Ativado' });
    await server.set('ana', 'locais/centro/produtos/uva', produto);
    await desligarCategoria();
    assert.ok(!ligadosEm(`${dia}T12:01`).includes('uva'));
    assert.ok(ligadosEm(`${dia}T15:00`).includes('uva'));
    // The category has to return as well, not just its products.
    assert.equal(server.platform.documents.get(categoria)!['status'], 'Ativado');
  }
});

test('what is sold at lunch alone is ordered for lunch, and nobody has it for dinner', async () => {
  const { documents } = server.platform;
  documents.update('locais/centro', { agendarCaixaFechado: true });
  ligadosEm('29T12:00');
  for (const id of ['suco', 'executivo']) {
    documents.set(`locais/centro/produtos/${id}`, { id, nome: id, preco: '10,00', on: true });
  }
  documents.set('locais/centro/produtos/executivo/horarios/almoco', { horarioId: 'almoco' });
  const pedido = 'locais/centro/pedidos/a';
  const pedir = (hora: number, ...produtos: string[]) => {
    // Hours need two digits, or the date would be invalid. 14 asks for 14:00 to 15:00, in the
    // lunch slot, and 19 for 19:00 to 20:00, in that of dinner.
    const [inicio, termino] = [hora, hora + 1].map((h) => new Date(`2030-03-29T${h}:00-03:00`));
    const linhas = produtos.map((id) => lineOf(1, { id, produto: { id } }));
    // Each product costs 10,00, so the total must grow with their number.
    const escolhas = {
      produtos: linhas,
      valor_total: 10 * produtos.length,
      agendado: true,
      agendamento: { inicio, termino },
    };
    return server.update('rui', pedido, { ...escolhas, status: 'Agendado' });
  };
  await server.set('rui', pedido, orderOf('rui', 10, { forma_pagamento: 'Dinheiro' }));
  const recusa = /executivo não é vendido no horário escolhido/;
  assert.equal(await pedir(19, 'suco'), 'ok');
  assert.match(await pedir(19, 'suco', 'executivo'), recusa);
  assert.equal(await pedir(14, 'suco', 'executivo'), 'ok');
  // The order already stands for lunch with both products; moving it to dinner is checked afresh.
  assert.match(await pedir(19, 'suco', 'executivo'), recusa);
  ligadosEm('29T19:00');
  // Without a schedule the present moment counts, and at 19:00 that is dinner. The order still
  // holds the executivo, since the refused change left it as it was.
  assert.match(await server.update('rui', pedido, { agendado: false, agendamento: null, status: 'Novo' }), recusa);
});
