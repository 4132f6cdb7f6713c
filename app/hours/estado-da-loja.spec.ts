/*
 * Checks the whole path from a stored shift to the lines customers read. Each case passes through
 * `estadoDaLoja` and then `avisosDaLoja`, so a wrong flag in the first shows up as a wrong text
 * from the second.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { avisosDaLoja, estadoDaLoja } from './estado-da-loja';
import type { Horario } from './horario';

const aberto: Horario = { id: 't', inicio: null, status: 'Aberto' };
/**
 * The flags name what is paused, not what goes on: `pausa(true, false)` stops deliveries, so
 * pickup is what remains. The status has to be "Fechado" together with `pausado`, as a paused
 * shift is stored.
 */
const pausa = (entregas: boolean, retiradas: boolean): Horario => ({
  ...aberto,
  status: 'Fechado',
  pausado: true,
  pausa: { entregas, retiradas },
});

it('tells customers what the shop takes at the moment', () => {
  const casos: [Horario | null, boolean, string[]][] = [
    [aberto, true, ['Estamos funcionando']],
    [pausa(true, false), true, ['Pedidos para retirar']],
    [pausa(false, true), true, ['Pedidos para entrega']],
    [pausa(true, true), true, ['Voltamos em breve']],
    // Without pickup there is nothing left when deliveries are paused.
    [pausa(true, false), false, ['Voltamos em breve']],
    [{ ...aberto, status: 'Fechado', pausado: false }, true, ['Fechado', 'Vamos abrir hoje - 18:00']],
    [{ id: 't', inicio: null, manual: true }, true, ['Fechado', 'Vamos abrir hoje - 18:00']],
    [null, true, ['Fechado', 'Vamos abrir hoje - 18:00']],
  ];
  for (const [horario, retira, textos] of casos) {
    assert.deepEqual(avisosDaLoja(estadoDaLoja(horario, retira), 'hoje - 18:00'), textos);
  }
});
