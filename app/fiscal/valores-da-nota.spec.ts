/*
 * Checks how a discount is split over lines, and which amounts of an authorized receipt count, on
 * plain objects.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import type { ItemNotaFiscal } from './nota-fiscal';
import { comValoresDeclarados, dividirDesconto } from './valores-da-nota';

/**
 * Without `emiteNf` the line is not declared on receipts.
 */
const linha = (valor: number | string, emiteNf?: boolean) =>
  ({ valor, produto: { id: 'p', nome: 'Pastel', preco: '1,00', notaFiscal: { emiteNf } } }) as ItemNotaFiscal;

it('splits a discount over the lines, and loses no cent of it', () => {
  // 10 over 3 lines is 3 each with 1 left, which goes to the first. Of 10.5 the first line also
  // carries the 0.50, so it gets 4.5.
  const casos: [desconto: number, linhas: number, partes: number[]][] = [
    [10, 3, [4, 3, 3]],
    [2, 4, [1, 1, 0, 0]],
    [9, 3, [3, 3, 3]],
    [10.5, 3, [4.5, 3, 3]],
    [0.29, 2, [0.29, 0]],
  ];
  for (const [desconto, linhas, partes] of casos) {
    const divididas = dividirDesconto(desconto, Array<ItemNotaFiscal>(linhas).fill(linha(50, true)));
    assert.deepEqual(
      divididas.map((dividida) => dividida.desconto),
      partes,
    );
  }
});

it('counts what was declared on an authorized receipt, and leaves all others as they are', () => {
  const nota = { total: 99, desconto: 3, valorEntrega: 5, produtos: [linha(10, true), linha('20,10', true), linha(7)] };
  const { total, desconto, produtos } = comValoresDeclarados({ ...nota, status: 'autorizado' });
  // 10 + 20.10 + 5 for delivery - 3 = 32.10. The undeclared line of 7 and the stored total of 99
  // play no part.
  assert.deepEqual([total, desconto, produtos.length], [32.1, 3, 2]);
  const semProdutos = comValoresDeclarados({ ...nota, status: 'autorizado', produtos: [linha(7)] });
  assert.deepEqual([semProdutos.total, semProdutos.desconto], [5, 0]);
  const cancelada = { ...nota, status: 'cancelado' };
  // Strict equality: the very same object must come back, not a copy.
  assert.equal(comValoresDeclarados(cancelada), cancelada);
});
