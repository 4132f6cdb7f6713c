/*
 * Runs `vagaOferecida` against a test platform whose clock stands at a fixed minute, with one open
 * shift on a Friday and a weekly schedule for three other days. A table of start times first
 * covers the slots of the running shift, its pauses and the days after it. The same setup then
 * goes through the settings that allow other days, and lastly fills one slot order by order. The
 * steps share the stored documents, so the orders have to come last: they use up a slot that the
 * earlier checks expect to be free.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import type { Data } from '../frame/plain-values';
import { TestPlatform } from '../../test/test-platform';
import { storedTime } from '../frame/plain-values';
import type { Turno } from './turno';
import { vagaOferecida } from './vaga-oferecida';

let server: TestPlatform;
before(async () => (server = await TestPlatform.start()));
after(() => server.stop());

/** In March 2030, whose first day is a Friday. */
const em = (dia: string) => storedTime(new Date(`2030-03-${dia}:00-03:00`));

test('a customer can have the slots that the business offers, and no other time', async () => {
  const { clock, documents } = server.platform;
  // Ten minutes into the 19:00 slot. It ends at 20:00 and is still offered, while the one from
  // 18:00 ended at 19:00 and is not.
  clock.set(em('01T19:10'));
  const loja = { id: 'centro', agendarCaixaFechado: true, timezone: 'America/Sao_Paulo' };
  const turno: Turno = { id: 't', status: 'Aberto', inicio: em('01T18:00'), termino: em('01T23:00') };
  // A paused shift is closed by its status and still takes orders. Friday has no schedule here, so
  // the pickup case below can only find its slot in the shift.
  const pausado = { ...turno, status: 'Fechado' as const, pausado: true, pausa: { entregas: true, retiradas: false } };
  // The hour goes into an ISO string as it is, so it needs two digits, and the one after it must
  // exist on the same day.
  const vaga = (hora: number, agendamento = true) => {
    const inicio = em(`01T${hora}:00`);
    documents.set(`locais/centro/horarios_caixa/t/horarios/v${hora}`, {
      inicio,
      termino: em(`01T${hora + 1}:00`),
      agendamento,
      maximo: { entregas: 5, retiradas: 5 },
    });
  };
  [18, 19, 20].forEach((hora) => vaga(hora));
  vaga(21, false);
  const dia = (id: string, numeroDaSemana: number, outros: Data = {}) => {
    const maximo = { entregar: 5, retirar: 0 };
    // The slot at 00:00 belongs to the evening before. Saturday's begins on 3 March, which is why
    // 2 March at 00:00 finds nothing: Friday has no schedule.
    const vendas = [
      { inicio: '20:00', termino: '21:00', maximo },
      { inicio: '21:00', termino: '22:00', maximo, agendamento: false },
      { inicio: '00:00', termino: '01:00', maximo },
      // Other clients may not say how many orders it takes.
      { inicio: '22:00', termino: '23:00' },
    ];
    const noite = {
      aberto: true,
      inicio: '18:00',
      termino: '01:00',
      agendamento: true,
      agendaOutroCaixa: true,
      vendas,
    };
    // Counted from Friday, Saturday is within the three days, and Thursday the 7th, six days
    // ahead, is not.
    const horariosDia = [{ ...noite, qtDiasAgendarPedido: 3 }];
    documents.set(`locais/centro/dias_funcionamento/${id}`, { numeroDaSemana, aberto: true, horariosDia, ...outros });
  };
  dia('sabado', 7);
  dia('domingo', 1, { aberto: false });
  dia('quinta', 5);

  // The pause ends at 20:30. The delivery slot from 19:00 is over by then, but the one from 20:00
  // runs until 21:00 and stays on offer.
  const casos: [oQue: string, inicio: Date, tem: boolean, turno?: Turno, tipo?: 'Entregar' | 'Levar'][] = [
    ['the slot that runs', em('01T19:00'), true],
    ['one to come', em('01T20:00'), true],
    ['one that is over', em('01T18:00'), false],
    ['one that is off', em('01T21:00'), false],
    ['a second later', new Date(em('01T20:00').getTime() + 1000), false],
    ['this minute, while deliveries are paused', em('01T19:00'), false, { ...pausado, fimPausa: em('01T20:30') }],
    ['the same to be fetched', em('01T19:00'), true, { ...pausado, fimPausa: em('01T20:30') }, 'Levar'],
    ['after the pause', em('01T20:00'), true, { ...pausado, fimPausa: em('01T20:30') }],
    ['tomorrow', em('02T20:00'), true],
    ['tomorrow, to be fetched', em('02T20:00'), false, turno, 'Levar'],
    ['tomorrow, in a slot that is off', em('02T21:00'), false],
    ['tomorrow, in the middle of the night', em('02T03:00'), false],
    ['before the day begins on which the business opens', em('02T00:00'), false],
    ['the end of its evening, past midnight', em('03T00:00'), true],
    ['a day that is off', em('03T20:00'), false],
    ['a day too far away', em('07T20:00'), false],
    ['long ago', new Date(0), false],
  ];
  for (const [oQue, inicio, tem, aberto = turno, tipo = 'Entregar'] of casos) {
    assert.equal(Boolean(vagaOferecida(server.platform, loja, aberto, tipo, { inicio })), tem, oQue);
  }
  // With `agendarCaixaFechado` off, another day is open only to a business that schedules
  // everything, and only while its shift takes orders.
  const soAberta = { ...loja, agendarCaixaFechado: false };
  const soAgendados = { ...soAberta, agendarObrigatorio: true };
  const fechado: Turno = { ...turno, status: 'Fechado' };
  for (const [quem, quando, tem] of [
    [soAberta, turno, false],
    [soAgendados, turno, true],
    [soAgendados, fechado, false],
  ] as const) {
    const amanha = vagaOferecida(server.platform, quem, quando, 'Entregar', { inicio: em('02T20:00') });
    assert.equal(Boolean(amanha), tem);
  }

  // It takes five deliveries.
  const amanha = em('02T20:00');
  // The route reads the business from the documents, whereas `vagaOferecida` is handed it.
  documents.set('locais/centro', loja);
  const lotados = async (pedidoId: string) => {
    const dia = new URLSearchParams({ localId: 'centro', dia: '2030-03-02', tipo: 'Entregar', pedidoId });
    return (await server.call('GET', `/api/agendamentos/lotados?${dia}`)).answer['lotados'];
  };
  // Each round checks that there is room before it adds its order, so the fifth still fits and
  // only then are the five places gone.
  for (const vez of [1, 2, 3, 4, 5]) {
    assert.ok(vagaOferecida(server.platform, loja, turno, 'Entregar', { inicio: amanha }));
    assert.deepEqual(await lotados(''), []);
    const agendado = { tipo: 'Entregar', agendado: true, agendamento: { inicio: amanha, termino: amanha } };
    // One is being paid for.
    const espera = vez === 5 ? { status: 'Em cadastro', pendenteAgendamento: true } : { status: 'Agendado' };
    documents.set(`locais/centro/pedidos/p${vez}`, { ...agendado, ...espera });
  }
  assert.equal(vagaOferecida(server.platform, loja, turno, 'Entregar', { inicio: amanha }), undefined);
  // A sixth order finds the slot full. For `p5` its own place does not count, which leaves four of
  // five taken.
  assert.deepEqual([await lotados('p6'), await lotados('p5')], [[amanha.toISOString()], []]);
  assert.equal(
    vagaOferecida(server.platform, { ...loja, agendarCaixaFechado: false }, turno, 'Entregar', {
      inicio: em('02T20:00'),
    }),
    undefined,
  );
});
