/*
 * Pins down the arithmetic of a line: which quantities and weights are accepted as typed, and what
 * the line then costs by unit or by weight.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import type { ProdutoPedido } from '../../orders/record/produto-pedido';
import { produto } from './cardapio-de-exemplo';
import { pesoValido, qntValida, valorDaLinha } from './valor-da-linha';

/**
 * A weight among the fields turns the product into one sold by the kilo, which decides the branch
 * valorDaLinha takes.
 */
const linha = (preco: number, campos: Partial<ProdutoPedido>, precoInicial?: number) => ({
  id: null,
  opcoes: [],
  ps: [],
  produto: { ...produto({ medida: campos.peso ? 'Kilograma' : 'Unidade' }), preco, precoInicial },
  ...campos,
});

it('takes 1 for a quantity that cannot be ordered', () => {
  const casos = { '0': 1, '1.4': 1, '-2': 1, '10000': 1, x: 1, '7.6': 8, '9999': 9999 };
  for (const [texto, qnt] of Object.entries(casos)) assert.equal(qntValida(texto), qnt, texto);
});

it('keeps two decimals of a weight, and the small steps in which little is sold', () => {
  // Below 0.1 kg a third decimal is kept, so 0,015 survives while 1.234 becomes 1.23.
  const casos = { '1.234': 1.23, '0,015': 0.015, '0': 1, '-1': 1, '0,25': 0.25 };
  for (const [texto, peso] of Object.entries(casos)) assert.equal(pesoValido(texto), peso, texto);
});

it('charges the units that are no reward', () => {
  assert.equal(valorDaLinha(linha(15, { qnt: 3 })), 45);
  assert.equal(valorDaLinha(linha(15, { qnt: 3, qntResgatado: 2 })), 15);
  // More rewards than units give 0, not a negative amount.
  assert.equal(valorDaLinha(linha(15, { qnt: 1, qntResgatado: 2 })), 0);
  assert.equal(valorDaLinha(linha(19.9, { qnt: 3 })), 59.7);
});

it('charges a weight by the kilo, and what was chosen with it once', () => {
  // Half a kilo at 40 is 20, plus 46 - 40 = 6 for the choices. Without precoInicial the full 46
  // counts as the kilo price, which gives 23.
  assert.equal(valorDaLinha(linha(46, { peso: 0.5 }, 40)), 26);
  assert.equal(valorDaLinha(linha(46, { peso: 0.5 })), 23);
  assert.equal(valorDaLinha(linha(46, { peso: 0.5, qntResgatado: 1 }, 40)), 0);
});
