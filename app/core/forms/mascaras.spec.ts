/*
 * Runs the masks over whole texts with `maskitoTransform`, and over single insertions with
 * `digitar`, which takes the place of the text field. Stored values go through `exibir` instead.
 * Results are compared as exact text, so a missing zero or space fails.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { maskitoTransform, type MaskitoPreprocessor } from '@maskito/core';
import { mascaras, type Formato } from './mascaras';

it('writes amounts and quantities as they are typed, from the last digit up', () => {
  const { dinheiro, quantidade } = mascaras;
  // Each key is the text just after a key press: '0,080' is '0,08' with a 0 typed behind it, so
  // the digits move up one place and give '0,80'.
  const reais = { '8': '0,08', '0,080': '0,80', '0,800': '8,00', '8,00': '8,00', '1234,56': '1234,56', '0': '0,00' };
  for (const [digitado, texto] of Object.entries(reais)) assert.equal(maskitoTransform(digitado, dinheiro), texto);
  // With three decimals, '1,25' is what deleting the last digit of '1,250' leaves, and it moves
  // down to '0,125'.
  const quilos = { '1': '0,001', '0,0012': '0,012', '0,1250': '1,250', '1,25': '0,125' };
  for (const [digitado, texto] of Object.entries(quilos)) assert.equal(maskitoTransform(digitado, quantidade), texto);
  // The last digit was deleted.
  assert.deepEqual([maskitoTransform('0,0', dinheiro), maskitoTransform('0,00', quantidade)], ['', '']);
});

it('shows stored values as they would be typed', () => {
  const { dinheiro, inteiro, medida, porcentagem, quantidade } = mascaras;
  const exibidos = [dinheiro.exibir!(1234.5), dinheiro.exibir!('12,5'), quantidade.exibir!(2.5), medida.exibir!(2.5)];
  assert.deepEqual(exibidos, ['1234,50', '12,50', '2,500', '2,5']);
  assert.deepEqual([porcentagem.exibir!(100), porcentagem.exibir!(3.555), inteiro.exibir!(30)], ['100', '3,56', '30']);
});

it('lets somebody type behind the 0 with which a field begins', () => {
  const { inteiro, medida } = mascaras;
  assert.deepEqual(
    ['030', '0', '00'].map((digitado) => maskitoTransform(digitado, inteiro)),
    ['30', '0', '0'],
  );
  assert.equal(maskitoTransform('0,5', medida), '0,5');
});

/**
 * Inserts `data` with the caret at the start of `value`. The preprocessors run in order, each on
 * what the one before returned, and the selection they leave decides which part of the text `data`
 * replaces.
 */
function digitar(formato: Formato, value: string, data: string): string {
  let estado: Parameters<MaskitoPreprocessor>[0] = { elementState: { value, selection: [0, 0] }, data };
  // A preprocessor may return only part of the state; the spread keeps the rest.
  for (const passo of formato.preprocessors!) estado = { ...estado, ...passo(estado, 'insert') };
  const [de, ate] = estado.elementState.selection;
  const texto = estado.elementState.value;
  return maskitoTransform(texto.slice(0, de) + estado.data + texto.slice(ate), formato);
}

it('goes on behind the 0 of a field, also when somebody has pointed before it', () => {
  assert.equal(digitar(mascaras.dinheiro, '0,00', '8'), '0,08');
  assert.equal(digitar(mascaras.inteiro, '0', '3'), '3');
  assert.equal(digitar(mascaras.medida, '0', ','), '0,');
  // Before a 5 the caret stays where it was, so the 3 goes in front.
  assert.equal(digitar(mascaras.inteiro, '5', '3'), '35');
});

it('leaves out the country with which a telephone number is pasted or filled in', () => {
  const { telefone } = mascaras;
  // Even without a plus sign, 5541988880100 loses its 55: it has 13 digits, where 55 98888-0100
  // has 11.
  for (const [numero, texto] of [
    ['+55 41 98888-0100', '(41) 98888-0100'],
    ['5541988880100', '(41) 98888-0100'],
    ['+55 (41) 3333-0000', '(41) 3333-0000'],
    // This is no country, but Santa Maria.
    ['55 98888-0100', '(55) 98888-0100'],
  ] as const) {
    assert.deepEqual([maskitoTransform(numero, telefone), digitar(telefone, '', numero)], [texto, texto]);
  }
});
