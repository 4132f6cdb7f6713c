/*
 * Runs the rules for placing an order over one table of cases, so that status, stored slot and PIX
 * flags are held against the same expectation, and then turns hours of the schedule into instants
 * for a date.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { Timestamp } from 'firebase/firestore';
import type { VagaDoPedido } from '../orders/record/pedido';
import { destinoDepoisDoPix, destinoDoPedido, vagaReservada } from './destino-do-pedido';
import { vagaDoDia } from './vaga-de-outro-dia';

const as = (hora: string) => Timestamp.fromDate(new Date(`2030-03-02T${hora}-03:00`));
/**
 * Same hours as the slot below, so the `id` alone decides that this one belongs to the running
 * shift.
 */
const deHoje: VagaDoPedido = { id: 'vaga-19', inicio: as('19:00'), termino: as('20:00') };
const deAmanha: VagaDoPedido = { inicio: as('19:00'), termino: as('20:00') };

it('sends an order to the kitchen now, or lets it wait for its day, however it is paid', () => {
  const casos: [agendado: boolean, VagaDoPedido | null, destino: string, reservada?: boolean][] = [
    [false, null, 'Novo'],
    [true, deHoje, 'Novo', false],
    [true, deAmanha, 'Agendado', true],
    // The customer has chosen a day, and then changed his mind.
    [false, deAmanha, 'Novo'],
  ];
  for (const [agendado, agendamento, destino, reservada] of casos) {
    const pedido = { agendado, agendamento };
    assert.equal(destinoDoPedido(pedido), destino);
    const vaga = vagaReservada(pedido);
    // `null` means no slot at all, `false` a slot kept without the booked mark.
    assert.equal(vaga && Boolean(vaga.agendamento), reservada ?? null);
    const depois = destino === 'Agendado';
    assert.deepEqual(destinoDepoisDoPix(pedido), { pendenteNovo: !depois, pendenteAgendamento: depois });
  }
});

it('gives another day the hours of the schedule, also past midnight', () => {
  // The end is earlier than the start, so it falls on the next day. 23:30 at UTC-3 is 02:30 UTC on
  // 3 March.
  const tarde = vagaDoDia('2030-03-02', { inicio: '23:30', termino: '00:30' });
  const vaga = [tarde.inicio, tarde.termino].map((momento) => momento.toDate().toISOString().slice(0, 16));
  assert.deepEqual(vaga, ['2030-03-03T02:30', '2030-03-03T03:30']);
});
