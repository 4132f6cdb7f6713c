/*
 * Checks which ways to pay are offered for given switches, and how the terminal's cards are named.
 * `deepEqual` also fixes the order of the entries.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import type { FormaPagamentoTipo } from '../core/business-document/local';
import { cartoesDaMaquininha, formasDePagamento } from './formas-de-pagamento';

const fps: FormaPagamentoTipo[] = ['Dinheiro', 'Pix', 'Pagamento online no celular'];

it('offers what works now: a PIX that confirms itself stands in for the key', () => {
  const oferecidas = (cartao: boolean, pix: boolean, prazo = false) =>
    formasDePagamento({ fps }, { cartao, pix, prazo });
  // The automatic PIX takes its place after the online payment it is derived from, while the plain
  // one is dropped.
  assert.deepEqual(oferecidas(true, true), ['Dinheiro', 'Pagamento online no celular', 'Pagamento automático via PIX']);
  assert.deepEqual(oferecidas(true, false), ['Dinheiro', 'Pix', 'Pagamento online no celular']);
  assert.deepEqual(oferecidas(false, false, true), ['Dinheiro', 'Pix', 'A prazo']);
});

it('names each brand of each kind of card that the terminal takes', () => {
  // One brand is an object and the other a bare name; both forms must be read. Débito has no
  // brands listed and so yields nothing.
  const bandeiras = [{ nome: 'Visa', diasReceber: 0, taxa: 0 }, 'Elo' as never];
  const cartoes = cartoesDaMaquininha({
    cartoes: ['Crédito', 'Débito'],
    tipoCartoes: [{ tipo: 'Crédito', bandeiras }],
  });
  assert.deepEqual(cartoes, ['Crédito Visa', 'Crédito Elo']);
});
