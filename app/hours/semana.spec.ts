/*
 * Tests three readers of one weekly schedule: the text for the next opening, the slots of a given
 * date and the dates open for scheduling. They share a week with lunch and evening periods and a
 * closed Saturday, and fixed moments around Friday 2030-03-01 make today, past slots and the limit
 * of days ahead predictable.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import type { TipoPedido } from '../orders/record/pedido';
import { diasParaAgendar, horariosDaData } from './agendar-outro-dia';
import { novaSemana, novoHorarioDia, type DiaFuncionamento, type HorarioDia } from './dia-funcionamento';
import { proximaAbertura } from './proxima-abertura';

const almoco = criarPeriodo('11:00', '15:00');
const noite = criarPeriodo('18:00', '02:00');

/**
 * One slot spans the whole period and takes three deliveries but no pickups, which is why the
 * "Levar" cases below come out empty.
 */
function criarPeriodo(inicio: string, termino: string): HorarioDia {
  const vendas = [{ inicio, termino, agendamento: true, maximo: { entregar: 3, retirar: 0 } }];
  return {
    ...novoHorarioDia(),
    inicio,
    termino,
    agendamento: true,
    agendaOutroCaixa: true,
    qtDiasAgendarPedido: 3,
    vendas,
  };
}

/** Open every day but Saturday. */
const semana: DiaFuncionamento[] = novaSemana().map((dia) => ({
  ...dia,
  id: dia.diaDaSemana,
  aberto: dia.diaDaSemana !== 'Sábado',
  horariosDia: [almoco, noite],
}));

/** Friday is 2030-03-01. */
const em = (momento: string) => new Date(`2030-${momento}:00-03:00`);

it('names the next opening of the week', () => {
  // On Friday at 19:00 both periods have begun and Saturday is closed, so nothing is left this
  // week. Thursday at 19:00 moves on to Friday's lunch.
  const casos: [string, string | undefined][] = [
    ['03-01T09:00', 'hoje - 11:00'],
    ['03-01T11:00', 'hoje - 11:00'],
    ['03-01T11:01', 'hoje - 18:00'],
    ['02-28T19:00', 'Sexta-feira - 11:00'],
    ['03-01T19:00', undefined],
  ];
  for (const [agora, texto] of casos) assert.equal(proximaAbertura(semana, em(agora)), texto, agora);
  // With the evening closed, Wednesday noon has to skip the rest of that day and name Thursday.
  const soAlmoco = semana.map((dia) => ({ ...dia, horariosDia: [almoco, { ...noite, aberto: false }] }));
  assert.equal(proximaAbertura(soAlmoco, em('02-27T12:00')), 'Quinta-feira - 11:00');
});

it('offers the slots of another day as long before as each period allows', () => {
  const sexta = semana[5]!;
  const horarios = (dia: DiaFuncionamento, data: string, agora: string) =>
    horariosDaData(dia, data, em(agora), 'Entregar').map(({ inicio }) => inicio);
  // The period allows three days: 26 February is exactly three before 1 March, while the 25th is
  // four and yields nothing, even late at night.
  assert.deepEqual(horarios(sexta, '2030-03-01', '02-26T10:00'), ['11:00', '18:00']);
  assert.deepEqual(horarios(sexta, '2030-03-01', '02-25T23:00'), []);
  // On the day itself a slot that has begun is gone, so at noon only the evening remains.
  assert.deepEqual(horarios(sexta, '2030-03-01', '03-01T12:00'), ['18:00']);
  assert.deepEqual(horariosDaData(sexta, '2030-03-01', em('02-28T10:00'), 'Levar'), []);
});

it('takes orders for the days that have slots, also for later today', () => {
  // The week is cut down to Friday and Sunday, so the expected dates can only be 1 and 3 March.
  const dias = (horariosDia: HorarioDia[], agora: string, tipo: TipoPedido = 'Entregar') =>
    diasParaAgendar([{ ...semana[5]!, horariosDia }, semana[0]!], em(agora), tipo);
  assert.deepEqual(dias([noite], '03-01T12:00'), ['2030-03-01', '2030-03-03']);
  // The evening runs until 02:00, but its only slot began at 18:00, so Friday drops out.
  assert.deepEqual(dias([noite], '03-01T19:00'), ['2030-03-03']);
  assert.deepEqual(dias([{ ...noite, vendas: [] }], '02-26T12:00'), []);
  assert.deepEqual(dias([{ ...noite, aberto: false }], '02-26T12:00'), []);
  assert.deepEqual(horariosDaData({ ...semana[5]!, aberto: false }, '2030-03-01', em('02-28T10:00'), 'Entregar'), []);
  assert.deepEqual(dias([noite], '03-01T12:00', 'Levar'), []);
});
