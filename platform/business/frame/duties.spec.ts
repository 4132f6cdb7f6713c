/*
 * Puts small sets of duties on one running store and checks how they act together within a commit:
 * the order they were added in makes no difference, each step of a document counts once, a
 * client's claims are not believed, and duties that cannot settle undo the whole commit.
 * withDuties puts a set in place, and writing a document sets it off. The store is shared, so the
 * last test relies on contas/x having been removed by an earlier one.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { TestPlatform } from '../../test/test-platform';
import type { Business } from '../business';
import { pedidosNoCaixa } from '../finance/pedidos-no-caixa';
import { carimbos } from '../orders/carimbos';
import { pagamentoDoPedido } from '../orders/pagamento-do-pedido';
import { Duties } from './duties';
import { toFields, type Data } from './plain-values';

let server: TestPlatform;

before(async () => {
  server = await TestPlatform.start();
  // The open till that finished orders are booked into; the first test expects its id in
  // caixaFinanceiroId.
  server.platform.documents.set('locais/a/caixas_financeiro/c', { status: 'aberto', dataHora: new Date() });
});
after(() => server.stop());

/** The platform with these duties only. */
function withDuties(...subjects: ((business: Business) => void)[]) {
  const duties = new Duties(server.platform.store);
  // The copy swaps in the new Duties, so a subject registers there and otherwise works with the
  // real platform.
  for (const subject of subjects) subject({ ...server.platform, duties });
  return server.platform.documents;
}

interface Conta {
  valor: number;
}

test('an order that a duty finishes is stamped, paid and booked, whichever duty was added first', () => {
  const finalizarEntregues = ({ duties }: Business) =>
    duties.complete<{ entregue?: boolean }>('pedidos', (change) => {
      if (change.after.entregue) change.set({ status: 'Finalizado' });
    });
  const subjects = [carimbos, pedidosNoCaixa, pagamentoDoPedido, finalizarEntregues];
  for (const [id, order] of Object.entries({ ida: subjects, volta: subjects.toReversed() })) {
    const path = `locais/a/pedidos/${id}`;
    const documents = withDuties(...order);
    documents.set(path, { status: 'Confirmado', forma_pagamento: 'Dinheiro', valor_total: 30 });
    // The write says nothing of the status. One duty sets it to Finalizado, and the others have to
    // notice that even if they were added before it.
    documents.update(path, { entregue: true });
    const pedido = documents.get(path)!;
    assert.partialDeepStrictEqual(pedido, { status: 'Finalizado', pago: true, caixaFinanceiroId: 'c' });
    assert.ok(pedido['data_finalizado']);
  }
});

test('a change that changes nothing keeps nobody from storing what he has just read', () => {
  const { documents, store } = server.platform;
  documents.set('locais/a/contas/c', { valor: 1, de: { quem: 'rui' } });
  const versao = () => store.get('locais/a/contas/c')!.updated;
  const lida = versao();
  // The same values again, and the removal of a field that is not there: no new version may come
  // of it.
  documents.update('locais/a/contas/c', { valor: 1, 'de.quem': 'rui', nada: undefined });
  assert.equal(versao(), lida);
  documents.update('locais/a/contas/c', { 'de.quem': 'eva' });
  assert.notEqual(versao(), lida);
});

test('what adds up counts each step of a document once, also when duties change it again', () => {
  const somar = ({ duties, documents }: Business) =>
    duties.follow<Conta>('contas', ({ before, after }) => {
      const { valor } = documents.get<Conta>('locais/a/totais/t') ?? { valor: 0 };
      // Adds the difference between before and after: 7 at first, then 1, 1 and 1 while arredondar
      // goes on to 10. If each step were counted from nothing, the total would be 7 + 8 + 9 + 10 =
      // 34.
      documents.set('locais/a/totais/t', { valor: valor + (after?.valor ?? 0) - (before?.valor ?? 0) });
    });
  const arredondar = ({ duties, documents }: Business) =>
    duties.follow<Conta>('contas', ({ after, path }) => {
      if (after && after.valor % 10) documents.update(path, { valor: after.valor + 1 });
    });
  for (const order of [
    [somar, arredondar],
    [arredondar, somar],
  ]) {
    const documents = withDuties(...order);
    documents.set('locais/a/contas/x', { valor: 7 });
    assert.equal(documents.get<Conta>('locais/a/totais/t')?.valor, 10);
    documents.remove('locais/a/contas/x');
    // It has to be 0 for the second round as well, which starts from this total.
    assert.equal(documents.get<Conta>('locais/a/totais/t')?.valor, 0);
  }
});

test('nobody is granted anything for what he says of himself in the same commit', () => {
  const conceder = ({ duties, documents }: Business) => {
    duties.keep('contas', ['valor']);
    duties.fulfil('compras', () => ({ credito: documents.get<Conta>('locais/a/contas/rui')!.valor }));
  };
  // A client whose checks let everything through, so the duties alone stand between him and the
  // credit.
  const rui = { uid: 'rui', machine: '', authorise: () => {}, limit: () => {}, read: () => {} };
  const escrever = (path: string, fields: Data) => ({
    update: { name: `projects/local/databases/(default)/documents/locais/a/${path}`, fields: toFields(fields) },
  });
  const documents = withDuties(conceder);
  documents.set('locais/a/contas/rui', { valor: 0 });
  const escritas = [escrever('compras/x', {}), escrever('contas/rui', { valor: 900 })];
  // Writing the account first must not help either: both times the credit comes from the stored 0,
  // not from the 900 in the same commit.
  for (const writes of [escritas, escritas.toReversed()]) {
    server.platform.store.commit(writes, rui);
    assert.deepEqual(documents.get('locais/a/compras/x'), { credito: 0 });
  }
});

test('duties that would never end, that disagree or that write too early are told, and nothing is stored', () => {
  const cases: [RegExp, (business: Business) => void][] = [
    [
      /duties of "contas" never/,
      ({ duties }) => duties.complete<Conta>('contas', (change) => change.set({ valor: change.after.valor + 1 })),
    ],
    [
      /duties of "(contas|copias)" never/,
      ({ duties, documents }) => {
        // Each copy is one higher than its source, so the two collections set each other off
        // without end. Either may be the one that the message names.
        const copiar = (de: string, para: string) =>
          duties.follow<Conta>(de, ({ after }) => documents.set(`locais/a/${para}/x`, { valor: after!.valor + 1 }));
        copiar('contas', 'copias');
        copiar('copias', 'contas');
      },
    ],
    [
      /Two duties disagree/,
      ({ duties }) => [1, 2].forEach((valor) => duties.complete<Conta>('contas', (change) => change.set({ valor }))),
    ],
    [
      /Only a duty that follows/,
      ({ duties, documents }) => duties.complete('contas', () => documents.set('locais/a/copias/x', {})),
    ],
  ];
  for (const [message, subject] of cases) {
    const documents = withDuties(subject);
    assert.throws(() => documents.set('locais/a/contas/x', { valor: 3 }), message);
    // The write that set the duties off is undone too, not just what they added.
    assert.equal(documents.get('locais/a/contas/x'), undefined);
  }
});
