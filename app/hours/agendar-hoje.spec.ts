/*
 * Checks which booking slots are offered at a given moment and when a paused service can take up
 * an order again. Both tests use one fixed day and pass the current time in as a number, so the
 * results do not depend on when they run.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { Timestamp } from 'firebase/firestore';
import { TipoPedido } from '../orders/record/pedido';
import { depoisDaPausa, horariosLivres } from './agendar-hoje';
import type { Horario } from './horario';
import { HorarioAgendamento } from './horario-agendamento';

/**
 * The explicit offset makes each time the same instant in whatever time zone the tests run.
 */
const as = (hora: string) => Timestamp.fromDate(new Date(`2030-03-01T${hora}-03:00`));
/**
 * Pickups have a maximum of zero in each slot made here, which is why "Levar" finds none below.
 */
const vaga = (inicio: string, termino: string, entregas: number, agendamento = true) =>
  new HorarioAgendamento({ inicio: as(inicio), termino: as(termino), agendamento, maximo: { entregas, retiradas: 0 } });

/**
 * At 18:40 the first slot is over, the second is running with room for deliveries, the third takes
 * no deliveries and the fourth is not open for booking.
 */
const vagas = [
  vaga('18:00', '18:30', 2),
  vaga('18:30', '19:00', 2),
  vaga('19:00', '19:30', 0),
  vaga('20:00', '20:30', 2, false),
];

it('offers slots that have room and have not ended', () => {
  const livres = (tipo: TipoPedido, todos = false) =>
    horariosLivres(vagas, as('18:40').toMillis(), tipo, todos).map((livre) => livre.formatHorarioInicio());
  assert.deepEqual(livres('Entregar'), ['18:30']);
  assert.deepEqual(livres('Levar'), []);
  assert.deepEqual(livres('Qualquer'), ['18:30', '19:00']);
  assert.deepEqual(livres('Qualquer', true), ['18:30', '19:00', '20:00']);
  assert.deepEqual(livres('Consumir', true), []);

  // A copy of the slot without room for deliveries, under an id of its own. Passing that id as the
  // last argument is what makes it available again.
  const cheia = new HorarioAgendamento({ ...vagas[2]!.copiar(), id: 'cheia' });
  const paraMudar = horariosLivres([cheia], as('18:40').toMillis(), 'Entregar', false, 'cheia');
  assert.deepEqual(paraMudar, [cheia], 'An order keeps the last place, which it has taken itself.');
});

it('moves the orders of a paused service behind the pause', () => {
  // The pause covers deliveries but not pickups and ends at 20:00, inside a service that runs
  // until 23:00.
  const pausado: Horario = {
    id: 't',
    inicio: as('18:00'),
    termino: as('23:00'),
    status: 'Fechado',
    pausado: true,
    pausa: { entregas: true, retiradas: false },
    fimPausa: as('20:00'),
  };
  const apos = (turno: Horario, tipo: TipoPedido) => depoisDaPausa(turno, tipo, as('19:00').toMillis());
  // With the time at 19:00, a delivery waits until 20:00 while a pickup stays at 19:00. A pause
  // that ended at 18:30 moves nothing back into the past. Without an end of the pause the end of
  // the service counts, and without that either the result is Infinity, so no moment is late
  // enough.
  const casos: [Horario, TipoPedido, number][] = [
    [pausado, 'Entregar', as('20:00').toMillis()],
    [pausado, 'Levar', as('19:00').toMillis()],
    [{ ...pausado, fimPausa: as('18:30') }, 'Entregar', as('19:00').toMillis()],
    [{ ...pausado, fimPausa: null }, 'Entregar', as('23:00').toMillis()],
    [{ ...pausado, fimPausa: null, termino: null }, 'Entregar', Infinity],
    [{ ...pausado, status: 'Aberto', pausado: false }, 'Entregar', as('19:00').toMillis()],
  ];
  for (const [turno, tipo, esperado] of casos) assert.equal(apos(turno, tipo), esperado);
});
