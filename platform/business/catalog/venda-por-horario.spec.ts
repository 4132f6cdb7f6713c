import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { addManager } from '../../test/people';
import { TestPlatform } from '../../test/test-platform';

let server: TestPlatform;

/** Open on Fridays for lunch and for dinner. */
before(async () => {
  server = await TestPlatform.start();
  const { documents } = server.platform;
  documents.set('locais/centro', { id: 'centro' });
  addManager(server, 'centro', 'ana');
  const periodo = { aberto: true, agendamento: false, vendas: [] };
  documents.set('locais/centro/dias_funcionamento/sexta', {
    numeroDaSemana: 6,
    aberto: true,
    horariosDia: [
      { ...periodo, id: 'almoco', inicio: '11:00', termino: '15:00' },
      { ...periodo, id: 'jantar', inicio: '18:00', termino: '23:00' },
    ],
  });
});

after(() => server.stop());

/** Friday is 2030-03-01. Which of the products are on at that time? */
function ligadosEm(hora: string): string[] {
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
  ligadosEm('01T10:00');
  for (const produto of ['agua', 'feijoada', 'pizza']) {
    await server.set('ana', `locais/centro/produtos/${produto}`, { on: true });
  }
  await server.set('ana', 'locais/centro/produtos/feijoada/horarios/almoco', { horarioId: 'almoco' });
  assert.deepEqual(ligados(), ['agua', 'pizza']);
  assert.deepEqual(ligadosEm('01T11:00'), ['agua', 'feijoada', 'pizza']);

  await desligar('feijoada', 'temporario');
  await desligar('agua', 'temporario');
  await desligar('pizza', 'permanente');
  assert.deepEqual(ligadosEm('01T14:59'), []);
  // The shift has ended. What is sold at lunch only waits for the next one.
  assert.deepEqual(ligadosEm('01T15:00'), ['agua']);
  assert.deepEqual(ligadosEm('01T18:00'), ['agua']);
  assert.deepEqual(ligadosEm('08T12:00'), ['agua', 'feijoada']);
});

test('a category that is off until the end of the shift comes back with its products', async () => {
  const categoria = 'locais/centro/categorias/sucos';
  const pedido = { local: 'centro', desativado: 'temporario' };
  const produto = { on: true, categoria: { id: 'sucos' } };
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
    assert.equal(server.platform.documents.get(categoria)!['status'], 'Ativado');
  }
});
