/*
 * Sends orders through a started platform to a simulated printer and reads the tickets that come
 * out. An order is stored, a print document is written for it, and the timetable is run until the
 * program has printed. All tests share one server, one printer and one list of tickets, so they
 * depend on their order: the first compares the whole list, the later ones look at the newest
 * ticket.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { somarDias } from '../../../app/core/time/calendario';
import { diaEm, momentoDe } from '../../../app/core/time/fuso';
import { lineOf, startKitchen, storeOrder } from '../../test/orders';
import type { TestPlatform } from '../../test/test-platform';
import { criarImpressora } from './impressora';

let server: TestPlatform;

before(async () => {
  server = await startKitchen();
  criarImpressora('centro', 'Cozinha', server.platform);
});
after(() => server.stop());

/** Prints an order in the kitchen, and answers all tickets, the newest first. */
function imprimir(caminho: string, completo = false): string[][] {
  const { documents, impressora, timetable } = server.platform;
  const [{ id: cozinha }] = documents.find('locais/centro/impressoras') as [{ id: string }];
  const ticket = { pedido: caminho.split('/').at(-1), impressora: cozinha, completo, status: '0' };
  documents.set(`locais/centro/impressoes/${documents.newId()}`, ticket);
  // It takes two runs: the first takes the document over and marks it as sent, the second prints
  // it. A run prints what was taken before it looks for new documents.
  timetable.runAll();
  timetable.runAll();
  return impressora.tickets.map(({ linhas }) => linhas.map(({ texto, valor }) => `${texto} ${valor ?? ''}`.trim()));
}

test('whoever came to fetch his order and sits down gets what he adds there, and not all of it once more', () => {
  const { clock, documents } = server.platform;
  // Each unit needs its moment in `ps`, because a line without any is printed every time.
  const linha = (id: string, ps: Date[]) => lineOf(ps.length, { produto: { id, nome: id }, ps });
  const pratos = linha('Prato', [clock.now()]);
  const caminho = storeOrder(server, { produtos: [pratos] });
  const feitos = () => imprimir(caminho).map((linhas) => linhas.flatMap((texto) => /Prato|Café/.exec(texto) ?? []));
  assert.deepEqual(feitos(), [['Prato']]);
  // The printed units are noted whatever the type of the order is. So at the table Prato is no
  // longer new, this print adds no ticket, and the list still holds just the first one.
  documents.update(caminho, { tipo: 'Consumir', numero_mesa: 3 });
  assert.deepEqual(feitos(), [['Prato']]);
  documents.update(caminho, { produtos: [pratos, linha('Café', [clock.now()])] });
  assert.deepEqual(feitos(), [['Café'], ['Prato']]);
});

test('the kitchen reads on a ticket that it has had all of its dishes before', () => {
  const { clock, documents } = server.platform;
  const [{ id }] = documents.find('locais/centro/impressoras') as [{ id: string }];
  // `simples` makes it a kitchen printer, which gets only new dishes even when `completo` is set,
  // and everything with a notice when there is nothing new.
  documents.update(`locais/centro/impressoras/${id}`, { simples: true });
  const linha = (nome: string) => lineOf(1, { produto: { id: nome, nome }, ps: [clock.now()] });
  const prato = linha('Prato');
  const caminho = storeOrder(server, { tipo: 'Consumir', numero_mesa: 3, produtos: [prato] });
  const lido = () => imprimir(caminho, true)[0]!.flatMap((texto) => /JÁ IMPRESSO|Prato|Café/.exec(texto) ?? []);
  assert.deepEqual(lido(), ['Prato']);
  documents.update(caminho, { produtos: [prato, linha('Café')] });
  // The two calls run from left to right. The first prints Café as new; the second finds nothing
  // new and repeats the whole order with the notice.
  assert.deepEqual([lido(), lido()], [['Café'], ['JÁ IMPRESSO', 'Prato', 'Café']]);
  documents.update(caminho, { tipo: 'Levar' });
  assert.deepEqual(lido(), ['JÁ IMPRESSO', 'Prato', 'Café']);
  // A unit is known by its product and its moment. Without this minute the next Café would equal
  // the one already printed, and the ticket would say so instead of showing it as new.
  clock.set(new Date(clock.now().getTime() + 60_000));
  documents.update(caminho, { produtos: [prato, linha('Café')] });
  assert.deepEqual(lido(), ['Café']);
  // The next tests use the same printer.
  documents.update(`locais/centro/impressoras/${id}`, { simples: false });
});

test('what is ordered for another day does not look as if it were for now', () => {
  const { clock } = server.platform;
  const agendamento = { inicio: momentoDe(somarDias(diaEm(clock.now()), 1), '19:00') };
  const caminho = storeOrder(server, { status: 'Agendado', agendado: true, agendamento });
  assert.match(imprimir(caminho)[0]![1]!, / \d\d\/\d\d\/\d{4} 19:00$/);
});

test('what was sold on another day does not look as if somebody had just ordered it', () => {
  const { clock, documents } = server.platform;
  // The ticket shows day and hour in the time zone of the shop, so the texts expected below rest
  // on it.
  documents.update('locais/centro', { timezone: 'America/Sao_Paulo' });
  const caminho = storeOrder(server);
  // In the second round a week has passed and the order is finalized again, yet the ticket keeps
  // the first moment. As that is no longer today, the date stands before the hour.
  for (const [dia, hora, quando] of [
    ['2027-03-01', '20:15', '20:15'],
    ['2027-03-08', '19:00', '01/03/2027 20:15'],
  ] as const) {
    clock.set(momentoDe(dia, hora));
    documents.update(caminho, { status: 'Finalizado' });
    assert.match(imprimir(caminho)[0]![1]!, new RegExp(`^PEDIDO \\d* ?${quando}$`));
  }
});
