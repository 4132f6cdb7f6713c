/*
 * Covers cutting a period into slots and checking typed hours against a period, with the midnight
 * crossing as the main edge in both.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { erroNoHorario, gerarVendas } from './gerar-vendas';

const periodo = (texto: string) => {
  const [inicio, termino] = texto.split('-') as [string, string];
  return { inicio, termino };
};

it('cuts an opening period into slots', () => {
  // Columns are hours, slot length, number of slots, first slot and last slot. With 45 minutes,
  // 300 / 45 gives 6 whole slots, so the last ends at 22:30 and the remaining half hour gets none.
  // Lengths of 0 and NaN fall back to one minute, hence 300 slots. Equal start and end count as no
  // time at all, not as a full day.
  const casos: [string, number, number, string | undefined, string | undefined][] = [
    ['18:00-23:00', 30, 10, '18:00-18:30', '22:30-23:00'],
    ['18:00-23:00', 45, 6, '18:00-18:45', '21:45-22:30'],
    ['22:00-02:00', 60, 4, '22:00-23:00', '01:00-02:00'],
    ['23:00-00:00', 60, 1, '23:00-00:00', '23:00-00:00'],
    ['8:00-9:00', 30, 2, '08:00-08:30', '08:30-09:00'],
    ['18:00-23:00', 0, 300, '18:00-18:01', '22:59-23:00'],
    ['18:00-23:00', Number.NaN, 300, '18:00-18:01', '22:59-23:00'],
    ['18:00-19:00', 90, 0, undefined, undefined],
    ['00:00-00:00', 30, 0, undefined, undefined],
  ];
  for (const [horas, intervalo, quantas, primeira, ultima] of casos) {
    const maximo = { entregar: 4, retirar: 2 };
    const vendas = gerarVendas(periodo(horas), intervalo, { agendamento: true, maximo });
    const textos = vendas.map(({ inicio, termino }) => `${inicio}-${termino}`);
    assert.deepEqual([textos.length, textos[0], textos.at(-1)], [quantas, primeira, ultima], `${horas}/${intervalo}`);
    assert.ok(vendas.every((venda) => venda.maximo.entregar === 4 && venda.maximo.retirar === 2));
  }
});

it('accepts only hours within the opening period', () => {
  // Columns are the opening period, the chosen hours and the end at fault. For 22:00-02:00 the
  // start must lie before midnight and the end after it, so 22:00-23:30 fails on its end and
  // 00:30-02:00 on its start.
  const casos: [string, string, string | undefined][] = [
    ['18:00-23:00', '19:00-22:00', undefined],
    ['18:00-23:00', '17:00-22:00', 'inicio'],
    ['18:00-23:00', '18:00-23:30', 'termino'],
    ['18:00-23:00', '21:00-20:00', 'ambos'],
    ['18:00-23:00', '18:00-', 'termino'],
    ['22:00-02:00', '23:00-01:00', undefined],
    ['22:00-02:00', '22:00-23:30', 'termino'],
    ['22:00-02:00', '00:30-02:00', 'inicio'],
  ];
  for (const [permitido, escolhido, erro] of casos) {
    assert.equal(erroNoHorario(periodo(escolhido), periodo(permitido)), erro, `${permitido}, ${escolhido}`);
  }
});
