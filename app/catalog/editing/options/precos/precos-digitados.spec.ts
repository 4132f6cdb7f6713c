/*
 * Checks the way of option prices from the stored item to the form and back. The first test takes
 * delivery prices through both conversions, the second empties the price at the table in between.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { precosParaDocumento, precosParaForm } from './precos-digitados';

it('shows the regular price beside that of a promotion, and stores what the customer pays', () => {
  const semMesa = { precoConsumo: null, precoOriginalConsumo: null, promocaoConsumo: false };
  const emPromocao = { preco: '7,00', precoOriginal: '9,00', promocaoDelivery: true };
  // A stored 7,00 with an original of 9,00 shows 9,00 as regular and 7,00 as promotional, and goes
  // back as it was. In the last case the promotion is on but has no price, so it comes back
  // switched off.
  const casos = [
    { guardado: { preco: 12.5 }, preco: '12,50', promocional: null, depois: { preco: '12,50', precoOriginal: null } },
    { guardado: emPromocao, preco: '9,00', promocional: '7,00', depois: { ...emPromocao, ...semMesa } },
    // As a group has stored it for others.
    {
      guardado: { preco: '9,00', promocaoDelivery: true, precoPromocaoDelivery: '7,00' },
      preco: '9,00',
      promocional: '7,00',
      depois: emPromocao,
    },
    {
      guardado: { preco: '9,00', promocaoDelivery: true },
      preco: '9,00',
      promocional: null,
      depois: { preco: '9,00', promocaoDelivery: false },
    },
  ];
  for (const { guardado, preco, promocional, depois } of casos) {
    const digitados = precosParaForm(guardado);
    assert.deepEqual([digitados.preco, digitados.precoPromocaoDelivery], [preco, promocional]);
    // Only the keys named in `depois` are compared, so each case states just what matters to it.
    assert.partialDeepStrictEqual(precosParaDocumento(digitados), depois);
  }
});

it('ends the promotion at the table with the price there', () => {
  const naMesa = { preco: '9,00', precoConsumo: '8,00', precoOriginalConsumo: '10,00', promocaoConsumo: true };
  const semPreco = { ...precosParaForm(naMesa), precoConsumo: '' };
  const esperado = { precoConsumo: null, precoOriginalConsumo: null, promocaoConsumo: false };
  assert.partialDeepStrictEqual(precosParaDocumento(semPreco), esperado);
});
