/*
 * Follows the stored average through the life of several ratings on a test server. Rui rates his
 * finished orders and Ana of the staff hides, answers and removes, all through client writes, so
 * that the duties judge them. The steps build on each other, so their order matters.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import type { Local } from '../../../app/core/business-document/local';
import { addManager } from '../../test/people';
import { TestPlatform } from '../../test/test-platform';

let server: TestPlatform;
const avaliacao = (id: string) => `locais/centro/avaliacoes/${id}`;

before(async () => {
  server = await TestPlatform.start();
  const { documents } = server.platform;
  documents.set('locais/centro', { nome: 'Cantina' });
  addManager(server, 'centro', 'ana');
  documents.update('locais/centro/usuarios/ana', { 'permissoes.menu': ['Equipe', 'Avaliações'] });
});
after(() => server.stop());

test('the average follows every rating that customers can read', async () => {
  const { documents } = server.platform;
  const media = () => documents.get<Local>('locais/centro')!.mediaAvaliacoes;
  const avaliar = async (pedido: string, estrelas: number) => {
    documents.set(`locais/centro/pedidos/${pedido}`, { status: 'Finalizado', cliente: { uid: 'rui' } });
    const nova = { idDoPedido: pedido, estrelas, comentario: null, usuario: { uid: 'rui', nome: 'Rui' } };
    assert.equal(await server.set('rui', avaliacao(pedido), nova), 'ok');
    // An older app would give another one an id of its own.
    assert.equal(await server.set('rui', avaliacao(`${pedido}2`), nova), 'Este pedido já foi avaliado.');
    return media();
  };
  // The sums are 5/1, 7/2 and 11/3, in hundredths and rounded: 500, 350, 367.
  assert.deepEqual([await avaliar('a', 5), await avaliar('b', 2), await avaliar('c', 4)], [500, 350, 367]);
  assert.equal(await server.update('ana', avaliacao('b'), { ocultar: true }), 'ok');
  // With the 2 hidden, 5 and 4 remain: 900/2.
  assert.equal(media(), 450);
  await server.update('ana', avaliacao('b'), { resposta: { descricao: 'Desculpe!' } });
  // An answer changes neither stars nor visibility.
  assert.equal(media(), 450);
  await server.remove('ana', avaliacao('c'));
  await server.update('ana', avaliacao('b'), { ocultar: false });
  // The 4 is gone and the 2 is back: 700/2.
  assert.equal(media(), 350);
  for (const id of ['a', 'b']) await server.remove('ana', avaliacao(id));
  // Without ratings the average is 0, not a division by zero.
  assert.equal(media(), 0);
  // Nobody makes a bad rating a good one.
  await avaliar('d', 1);
  assert.notEqual(await server.update('ana', avaliacao('d'), { estrelas: 5 }), 'ok');
});
